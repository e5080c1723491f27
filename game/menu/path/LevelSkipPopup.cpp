#include "game/menu/path/LevelSkipPopup.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/UIAnimatedPopup.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/FlyTo.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/LevelUpPopup.h"

namespace Zandrel {

COMPONENT(LevelSkipPopup);

void LevelSkipPopup::OnCreated() {
    UIPopup::OnCreated();
    description->SetActive(false);
    PlaySound(EventSoundType::MoveIn);
    sparklingLoopHandle = Sounds()->LoopAudioClip(sparklingSound);
}

/// The bar above holds its picture while the level changes behind it.
void LevelSkipPopup::OnStarted() {
    bool special = static_cast<bool>(levelManager.As<SpecialLevelManager>());
    levelDisplay = special ? BalancesRow::SpecialLevel() : BalancesRow::Level();
    levelDisplay->StartAnimationMode(levelManager->CurrentLevel(),
                                     static_cast<int>(levelManager->CollectedXPForNextLevel()), false, this);
}

void LevelSkipPopup::OnDisposed() {
    if (Sounds()) sparklingLoopHandle = Sounds()->RemoveAndInvalidate(sparklingLoopHandle);
}

void LevelSkipPopup::PlaySound(EventSoundType type) {
    constexpr float kLouder = 0.05f;
    float volume = type == EventSoundType::Flip1 ? std::exchange(soundVolume, soundVolume + kLouder) : 1;
    EventSound<EventSoundType>::Play(eventSounds, type, volume);
}

void LevelSkipPopup::MoveInCompleted() {
    moveInCompleted = true;
    PlaySound(EventSoundType::MovedInCompleted);
}

void LevelSkipPopup::ShowDescription() {
    constexpr float kSeconds = 0.5f;
    if (opened || description->IsActive()) return;
    description->SetActive(true);
    description->SetScale(0);
    Tween growing = ScaleTo(description, {1, 1}, kSeconds);
    AnimatedPopupManager::Ease(growing);
}

void LevelSkipPopup::Tap() {
    constexpr int kTaps = 3;
    if (!moveInCompleted || tapCounter >= kTaps) return;
    tapCounter++;
    PlaySound(EventSoundType::Tap);
    description->SetActive(false);
    tapCounter == kTaps ? Open() : object->Find<Animator>()->SetTrigger("tap");
}

void LevelSkipPopup::Open() {
    if (!LevelTicketManager::Instance()->TrySpendValue(1)) return Close();
    opened = true;
    playerLevelBefore = levelManager->CurrentLevel();
    levelManager->SkipLevel();
    object->Find<Animator>()->SetTrigger("open");
    PlaySound(EventSoundType::Open);
}

void LevelSkipPopup::Opened() {
    for (Ref<Particles> each : particlesOnOpen) each->Play();
    bool special = static_cast<bool>(levelManager.As<SpecialLevelManager>());
    levelDisplay->onAnimationCompleted.Add(this, &LevelSkipPopup::OnXPAnimationCompleted);
    FlyTo(this, particleAttractorTemplate, special ? specialXpParticles : xpParticles,
          levelDisplay->GetAttractionTarget(), [this] { levelDisplay->AnimateToCurrentLevel(this); });
}

void LevelSkipPopup::OnXPAnimationCompleted() {
    Close();
    int level = levelManager->CurrentLevel();
    Ref<WeaponData> weapon = levelManager->GetWeaponUnlockAtLevel(level);
    if (playerLevelBefore >= level || !weapon || weapon->IsUnlocked()) return;
    Ref<LevelUpPopup> levelUp = DisplayManager::Instance()->CreatePopup(levelUpPopupTemplate)->Initialize(weapon);
    levelUp->onPopupDestroyed.Add(
        Always([weapon] { MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(weapon); }));
}

void LevelSkipPopup::TryClose() {
    if (moveInCompleted && !opened) Close();
}

}  // namespace Zandrel
