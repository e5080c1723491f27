#include "game/menu/rewards/LevelDisplay.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LevelDisplay);
COMPONENT(PlayerLevelDisplay);
COMPONENT(SpecialLevelDisplay);

namespace {
int RoundedDown(float xp) { return static_cast<int>(std::floor(xp)); }
}  // namespace

// --- following the track

void LevelDisplay::OnCreated() { IsTrackInitialized() ? Initialize() : AwaitTrack(); }

void LevelDisplay::OnActivated() {
    if (type == Type::Menu && animator) animator->SetTrigger("appear");
}

/// Who waits for the filling mustn't wait for ever.
void LevelDisplay::OnDeactivated() {
    if (filling && !object->IsBeingDestroyed()) ForceAnimationComplete(heldBy);
}

void LevelDisplay::OnFrame() {
    if (animating && !heldBy) ForceAnimationComplete({});
}

void LevelDisplay::Initialize() {
    if (type == Type::Overlay) {
        DisplayManager::onShowAdditionalOverlay.Add(this, &LevelDisplay::OnShowAdditionalOverlay);
        DisplayManager::onHideAdditionalOverlay.Add(this, &LevelDisplay::OnHideAdditionalOverlay);
    } else {
        Follow(true);
    }
    if (nextLevelWeaponPreviewAnimatorRT)
        defaultPreviewAnimationPos = nextLevelWeaponPreviewAnimatorRT->AnchoredPosition();
    crown->SetActive(false);
    backgroundImage->picture = normalSliderBGSprite;
    levelBackgroundImage->picture = normalLevelSprite;
    crown->Find<Image>()->picture = Track().GetCrownEquippedSprite();
    Refresh();
}

void LevelDisplay::Refresh() {
    OnLevelChange(0, Track().CurrentLevel());
    UpdateLevelDisplay(0);
    OnLevelLockUpdated();
}

void LevelDisplay::Follow(bool on) {
    if (std::exchange(follows, on) != on) FollowTrack(on);
}

void LevelDisplay::OnShowAdditionalOverlay(bool) {
    Refresh();
    Follow(true);
}
void LevelDisplay::OnHideAdditionalOverlay(bool isFirstPopupInStack) {
    if (isFirstPopupInStack) Follow(false);
}

// --- what it shows

void LevelDisplay::OnLevelChange(int, int toLevel) {
    if (animating) return;
    progressSlider->SetMax(std::floor(Track().GetRequiredXP(toLevel + 1)));
    Write(currentLevelText, std::to_string(toLevel));
    UpdateNextLevelWeapon(toLevel + 1);
}

void LevelDisplay::UpdateLevelDisplay(float) {
    if (animating || Track().MaxLevelReached()) return;
    progressSlider->SetValue(Track().CollectedXPForNextLevel());
    ShowProgress(Track().CollectedXPForNextLevel());
}

void LevelDisplay::ShowProgress(float xp) {
    std::string text = std::to_string(RoundedDown(xp)) + "/" + std::to_string(RoundedDown(progressSlider->Max()));
    Write(progressText, text);
}

void LevelDisplay::UpdateNextLevelWeapon(int nextLevel) {
    Ref<WeaponData> weapon = Track().GetWeaponUnlockAtLevel(nextLevel);
    nextQuestionText->SetActive(!weapon);
    if (weapon) {
        Ref<WeaponCustomization> skin = weapon->GetDefaultWeaponCustomization();
        WeaponPreview::Show(*skin, nextLevelWeaponIcon, nextLevelWeaponPreviewAnimator);
        nextLevelWeaponPreviewAnimatorRT->SetAnchoredPosition(
            defaultPreviewAnimationPos + WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
    } else {
        nextLevelWeaponIcon->object->SetActive(false);
        nextLevelWeaponPreviewAnimator->object->SetActive(false);
    }
    ShowAsFinished(nextLevel > Track().MaxLevel());
}

void LevelDisplay::ShowAsFinished(bool finished) {
    bool crowned = finished && Track().IsLevelCrownClaimed();
    crown->SetActive(crowned);
    backgroundImage->picture = crowned ? maxedSliderBGSprite : normalSliderBGSprite;
    levelBackgroundImage->picture = crowned ? maxedLevelSprite : normalLevelSprite;
    if (!finished) return;
    progressSlider->SetRange(0, 1);
    progressSlider->SetValue(0);
    Write(progressText, playerMaxLevelStringL);
}

void LevelDisplay::OnLevelLockUpdated() {
    if (!animating) UpdateLevelLock(Track().CurrentLevel());
}

void LevelDisplay::UpdateLevelLock(int level) {
    bool locked = level >= Track().LockedLevel();
    levelSliderLockedOverlay->SetActive(locked);
    levelLockedOverlay->SetActive(locked);
}

void LevelDisplay::PlayLevelLockEffect() {
    if (!lockedEffectParticleSystem) return;
    lockedEffectParticleSystem->StopEmitting();
    lockedEffectParticleSystem->Clear();
    lockedEffectParticleSystem->Play();
}

// --- filling

void LevelDisplay::StartAnimationMode(int initialLevel, int initialXP, bool unlockLevelLock, Ref<Component> holder) {
    CheckRunningAnimation();
    heldBy = holder;
    filling = pauseAnimation = false;
    animationCurrentLevel = initialLevel;
    animationCurrentXP = static_cast<float>(initialXP);
    animating = true;
    progressSlider->SetMax(std::floor(Track().GetRequiredXP(initialLevel + 1)));
    progressSlider->SetValue(animationCurrentXP);
    ShowProgress(animationCurrentXP);
    if (unlockLevelLock && initialLevel >= Track().LockedLevel()) {
        levelSliderLockedOverlay->SetActive(false);
        levelLockedOverlay->SetActive(false);
    } else {
        UpdateLevelLock(initialLevel);
    }
    Write(currentLevelText, std::to_string(initialLevel));
    UpdateNextLevelWeapon(initialLevel + 1);
    if (animationCurrentLevel < Track().MaxLevel()) nextQuestionText->SetActive(false);
}

void LevelDisplay::AnimateToCurrentLevel(Ref<Component> holder) {
    if (animating && heldBy != holder) return;  // it tells both when it is full
    if (!animating || !IsActiveAndEnabled()) return ForceAnimationComplete(holder);
    if (animator) animator->SetTrigger("attraction_popup");
    CheckRunningAnimation();
    filling = true;
    animation = AnimateToCurrentLevelRoutine();
}

Tween LevelDisplay::FillTo(float xp) {
    countSound = Sounds()->LoopAudioClip(countSoundEffect);
    sliding = ChangeValue(this, progressSlider->Value(), xp, animationDuration, [this](float value) {
        progressSlider->SetValue(value);
        ShowProgress(value);
    });
    sliding.Then(For(this, [this] { Sounds()->TryRemove(countSound); }));
    return sliding;
}

Routine LevelDisplay::AnimateToCurrentLevelRoutine() {
    while (animationCurrentLevel < Track().CurrentLevel()) {
        co_await FillTo(progressSlider->Max());
        animationCurrentXP = 0;
        animationCurrentLevel++;
        Write(currentLevelText, std::to_string(animationCurrentLevel));
        progressSlider->SetMax(std::floor(Track().GetRequiredXP(animationCurrentLevel + 1)));
        progressSlider->SetValue(0);
        ShowProgress(0);
        UpdateLevelLock(animationCurrentLevel);
        UpdateNextLevelWeapon(animationCurrentLevel + 1);
        onAnimationLevelUp.Raise();
        co_await Until([this] { return !pauseAnimation; });
    }
    float xp = Track().CollectedXPForNextLevel();
    if (animationCurrentXP < xp && xp >= 1) co_await FillTo(xp);
    AnimationCompleted();
}

void LevelDisplay::CheckRunningAnimation() {
    animation.Stop();
    sliding.Kill();
    if (Sounds()) countSound = Sounds()->RemoveAndInvalidate(countSound);
}

void LevelDisplay::ForceAnimationComplete(Ref<Component> holder) {
    if (heldBy && heldBy != holder) return;
    CheckRunningAnimation();
    AnimationCompleted();
}

void LevelDisplay::AnimationCompleted() {
    if (Sounds()) countSound = Sounds()->RemoveAndInvalidate(countSound);
    animating = filling = pauseAnimation = false;
    heldBy = {};
    animationCurrentLevel = Track().CurrentLevel();
    animationCurrentXP = Track().CollectedXPForNextLevel();
    Refresh();
    onAnimationCompleted.Raise();
}

// --- its buttons

void LevelDisplay::EnableShopButton(bool enabled) {
    if (!shopButton || !shopIcon) return;
    shopButton->SetEnabled(enabled);
    shopIcon->SetActive(enabled);
}

void LevelDisplay::LevelLockInfoButtonClicked() {
    Ref<WeaponData> weapon = Track().GetNextWeaponToUnlock();
    if (!weapon) return;
    DisplayManager::Instance()->CreateTextPopup(levelLockInfoL.With("$WeaponName", weapon->UnlockableName().Value()),
                                                true);
}

void LevelDisplay::OpenShopAtLevelTickets() { MenuScreenTabManager::LeadToShop(Shop::Section::LevelTickets); }

}  // namespace Zandrel
