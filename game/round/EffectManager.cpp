#include "engine/Animator.h"
#include "engine/Canvas.h"
#include "game/collection/BoxTypes.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/round/BoxManager.h"
#include "game/round/ChallengeObjectiveOverlay.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/Lesson.h"
#include "game/round/Playground.h"
#include "game/round/ProtectionManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxExplosionSoundManager.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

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
    void StopEventBoxLoop();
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
COMPONENT(EffectManager);

void EffectManager::OnCreated() {
    BulletManager::onProjectileMissed.Add(this, &EffectManager::OnProjectileMissed);
    BoxSpawnManager::onBoxDestroyed.Add(this, &EffectManager::OnBoxDestroyed);
    BoxSpawnManager::onBoxSpawned.Add(this, &EffectManager::OnBoxSpawned);
    BoxManager::onBoxMissed.Add(this, &EffectManager::PlayFailEffect);
    ProtectionManager::onStartProtection.Add(this, &EffectManager::StartProtection);
    ProtectionManager::onStopProtection.Add(this, &EffectManager::StopProtection);
    ScoreManager::onNewHighscore.Add(this, &EffectManager::OnHighscore);
    GameManager::onGameEnd.Add(this, &EffectManager::BlockAbilityStopSfx);
    Playground::OnSandboxClosed.Add(this, &EffectManager::BlockAbilityStopSfx);
    GameManager::onGameStart.Add(this, &EffectManager::OnGameStart);
    GameManager::onGameOver.Add(this, &EffectManager::StopEventBoxLoop);
    WeaponAbilityHandler::OnActionAbilityActivated.Add(this, &EffectManager::OnAbilityActivated);
    WeaponAbilityHandler::OnActionAbilityDeActivated.Add(this, &EffectManager::OnAbilityDeActivated);
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &EffectManager::ApplyGameSceneSettings);
}

void EffectManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    protectionEffectTemplate = settings->ProtectionEffectTemplate();
    if (!activeAbilityEffect) return;
    float size = settings->CameraProjectionSize();
    for (Ref<Particles> system : activeAbilityEffect->ParticleSystems()) {
        system->object->SetScale(system->object->Scale() * (size / activeAbilityEffectCameraSize));
    }
    activeAbilityEffectCameraSize = size;
    activeAbilityEffect->RestartParticles();
}

void EffectManager::PlayAll(const std::vector<SoundData>& sounds) {
    for (const SoundData& each : sounds) Sounds()->PlayAudioClip(each.sound, each.volume);
}

// --- flashes

void EffectManager::OnProjectileMissed(bool resetCombo) {
    if (resetCombo && !Lesson::TutorialActiveOrWillBeActive) PlayFailEffect();  // the first shots have nothing to hit
}
void EffectManager::PlayFailEffect() {
    if (failEffectAnimator) failEffectAnimator->SetTrigger("flash");
}
void EffectManager::PlayRewardEffect() {
    if (rewardEffectAnimator) rewardEffectAnimator->SetTrigger("flash");
}

// --- boxes

void EffectManager::OnBoxDestroyed(Ref<Box> box) {
    BoxDestroyReason reason = box->DestroyReason();
    if (reason == BoxDestroyReason::ProjectileCollision || reason == BoxDestroyReason::AbilityEffectCollision) {
        PlayRewardEffect();
    }
    if (BoxSpawnManager::Instance()->BoxesInAir().empty()) StopEventBoxLoop();
}

/// Also with the round: the last boxes fall very slowly behind its results.
void EffectManager::StopEventBoxLoop() {
    eventBoxLoopSoundHandle = Sounds()->RemoveAndInvalidate(eventBoxLoopSoundHandle);
}

void EffectManager::OnBoxSpawned(Ref<Box> box) {
    if (box->Type() != BoxType::Event) return;
    PlayAll(eventBoxSpawnSounds);
    if (!eventBoxLoopSound.sound || eventBoxLoopSoundHandle.IsValid()) return;
    eventBoxLoopSoundHandle = Sounds()->LoopAudioClip(eventBoxLoopSound.sound, eventBoxLoopSound.volume);
}

// --- shield and highscore

void EffectManager::StartProtection() {
    activeProtectionEffect = Instantiate(protectionEffectTemplate, Ref<Object>(backgroundCanvas->object));
    activeProtectionEffect->PlayParticles();
}

void EffectManager::StopProtection() {
    Ref<ParticleEffect> ending = std::exchange(activeProtectionEffect, {});
    if (!ending) return;
    ending->StopParticles();
    ExtensionMethods::CallAfterDelay(ending.Get(), [ending] { Destroy(ending->object); }, ending->GetLifetime());
}

void EffectManager::OnHighscore() {
    if (ScoreManager::GetActiveGamemodeHighscore() <= 0) return;  // the first score of all is no record
    Instantiate(highscoreOverlay, Ref<Object>(backgroundCanvas->object));
}

/// A dare says what it asks for.
void EffectManager::OnGameStart() {
    constexpr float kDelay = 0.3f;
    if (!GameManager::Instance()->ActiveChallenge()) return;
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            Instantiate(challengeObjectiveOverlay, Ref<Object>(backgroundCanvas->object))
                ->SetChallenge(GameManager::Instance()->ActiveChallenge());
        },
        kDelay);
}

// --- abilities

void EffectManager::OnAbilityActivated() {
    if (activeAbilityCount++ == 0) {
        activeAbilityEffect = Instantiate(abilityActiveEffectTemplate, Ref<Object>(backgroundCanvas->object));
        activeAbilityEffectCameraSize = abilityEffectOriginalGameSceneSettings->CameraProjectionSize();
        ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    }
    PlayAll(abilityStartSounds);
}

void EffectManager::OnAbilityDeActivated() {
    if (activeAbilityCount > 0) activeAbilityCount--;
    if (activeAbilityCount == 0 && activeAbilityEffect) {
        Destroy(activeAbilityEffect->object);
        activeAbilityEffect = {};
    }
    if (!blockAbilityStopSFX) PlayAll(abilityStopSounds);
}

}  // namespace Zandrel
