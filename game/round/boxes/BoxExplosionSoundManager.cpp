#include "game/round/boxes/BoxExplosionSoundManager.h"

#include "game/collection/BoxTypes.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/ChallengeModes.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(BoxExplosionSoundManager);
COMPONENT(GameSounds);

void BoxExplosionSoundManager::PlayExplosionSound(BoxMaterial material) {
    for (const MaterialExplosions& each : explosionSounds) {
        if (each.material != material) continue;
        Sounds()->PlayAudioClip(each.mainSound.sound, each.mainSound.volume);
        SoundData other = ExtensionMethods::GetRandomElement(each.sounds);
        if (other.sound) Sounds()->PlayAudioClip(other.sound, other.volume);
        return;
    }
}

void GameSounds::OnCreated() {
    GameManager::onGameOver.Add(this, &GameSounds::OnGameOver);
    GameManager::onGameRespawn.Add(this, &GameSounds::OnGameRespawn);
}

void GameSounds::OnGameOver() {
    Ref<ChallengeModeBase> dare = GameManager::Instance()->ActiveChallenge();
    Sounds()->PlayAudioClip(dare && dare->IsWon() ? victorySound : gameOverSound);
}
void GameSounds::OnGameRespawn() { Sounds()->PlayAudioClip(respawnSound); }

}  // namespace Zandrel
