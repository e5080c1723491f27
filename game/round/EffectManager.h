#pragma once

#include "engine/Animator.h"
#include "engine/Canvas.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/round/boxes/BoxExplosionSoundManager.h"

namespace Zandrel {

class Box;
class ChallengeObjectiveOverlay;
class GameSceneSettings;
class ParticleEffect;

/// Answers the turns of a round over the whole picture: flashes, shield, abilities, banners, event boxes.
class EffectManager : public Component {
protected:
    void OnCreated() override;

private:
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);
    void OnProjectileMissed(bool resetCombo);
    void PlayFailEffect();
    void PlayRewardEffect();
    void OnBoxDestroyed(Ref<Box> box);
    void OnBoxSpawned(Ref<Box> box);
    void StartProtection();
    void StopProtection();
    void OnHighscore();
    void OnGameStart();
    void BlockAbilityStopSfx() { blockAbilityStopSFX = true; }
    void OnAbilityActivated();
    void OnAbilityDeActivated();
    static void PlayAll(const std::vector<SoundData>& sounds);

    Ref<Canvas> backgroundCanvas;
    Ref<Animator> rewardEffectAnimator, failEffectAnimator;
    Ref<Object> highscoreOverlay;
    Ref<ChallengeObjectiveOverlay> challengeObjectiveOverlay;
    Ref<ParticleEffect> abilityActiveEffectTemplate;
    std::vector<SoundData> abilityStartSounds, abilityStopSounds;
    Ref<GameSceneSettings> abilityEffectOriginalGameSceneSettings;
    std::vector<SoundData> eventBoxSpawnSounds;
    SoundData eventBoxLoopSound;
    EDITOR_FIELDS(EffectManager, Component, backgroundCanvas, rewardEffectAnimator, failEffectAnimator,
                  highscoreOverlay, challengeObjectiveOverlay, abilityActiveEffectTemplate, abilityStartSounds,
                  abilityStopSounds, abilityEffectOriginalGameSceneSettings, eventBoxSpawnSounds, eventBoxLoopSound)

    Ref<ParticleEffect> protectionEffectTemplate, activeProtectionEffect, activeAbilityEffect;
    float activeAbilityEffectCameraSize = 0;  // for which it is drawn now
    int activeAbilityCount = 0;
    bool blockAbilityStopSFX = false;
    AudioPlaybackHandle eventBoxLoopSoundHandle;
};

}  // namespace Zandrel
