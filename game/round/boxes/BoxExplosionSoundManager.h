#pragma once

#include "engine/Sound.h"
#include "game/Zandrel.h"

namespace Zandrel {

enum class BoxMaterial;

/// A sound and how loud it is.
struct SoundData {
    Ref<Sound> sound;
    float volume = 0.6f;
    RECORD_FIELDS(SoundData, sound, volume)
};

/// How boxes of one material burst: always the same main sound, and one of the others with it.
struct MaterialExplosions {
    BoxMaterial material{};
    std::vector<SoundData> sounds;
    SoundData mainSound;
    RECORD_FIELDS(MaterialExplosions, material, sounds, mainSound)
};

/// Lets bursting boxes be heard.
class BoxExplosionSoundManager : public Singleton<BoxExplosionSoundManager> {
public:
    void PlayExplosionSound(BoxMaterial material);

private:
    std::vector<MaterialExplosions> explosionSounds;
    EDITOR_FIELDS(BoxExplosionSoundManager, Singleton<BoxExplosionSoundManager>, explosionSounds)
};

/// Ends and new beginnings of a round.
class GameSounds : public Component {
protected:
    void OnCreated() override;

private:
    void OnGameOver();
    void OnGameRespawn();

    Ref<Sound> gameOverSound, victorySound, respawnSound;
    EDITOR_FIELDS(GameSounds, Component, gameOverSound, victorySound, respawnSound)
};

}  // namespace Zandrel
