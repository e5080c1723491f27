#include "game/foundation/AudioManager.h"

#include "game/foundation/AudioPauseHandler.h"
#include "game/foundation/MusicManager.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(AudioManager);
COMPONENT(AudioPauseHandler);

Ref<SoundsManager> Sounds() {
    return AudioManager::Instance()->Sounds();
}

void AudioPauseHandler::OnCreated() {
    GameManager::onGamePause.Add(this, &AudioPauseHandler::OnGamePause);
    GameManager::onGameResume.Add(this, &AudioPauseHandler::OnGameResume);
}
void AudioPauseHandler::OnGamePause() {
    object->Find<AudioManager>()->Sounds()->PauseAllSounds();
}
void AudioPauseHandler::OnGameResume() {
    object->Find<AudioManager>()->Sounds()->ContinueAllSounds();
}

}  // namespace Zandrel
