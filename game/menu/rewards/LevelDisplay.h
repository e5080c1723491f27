#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/collection/WeaponPreview.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/popups/BalanceDisplay.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

/// The bar of an experience track: level, progress, the weapon that the next level brings. Who has just paid XP freezes
/// it at what was there before and lets it fill, level by level, to what is there now. As with the other balances, the
/// last one to freeze it holds it until it has filled or he has gone.
class LevelDisplay : public BalanceDisplay {
public:
    enum class Type { Menu, Overlay };

    Event<> onAnimationLevelUp;  ///< for each level that the filling passes
    Event<> onAnimationCompleted;
    void StartAnimationMode(int initialLevel, int initialXP, bool unlockLevelLock, Ref<Component> holder);
    void AnimateToCurrentLevel(Ref<Component> holder);
    void PauseAnimation(bool pause) { pauseAnimation = pause; }  ///< after the next level
    void ForceAnimationComplete(Ref<Component> holder);
    int AnimationCurrentLevel() const { return animationCurrentLevel; }
    bool IsHeldBy(Ref<Component> holder) const { return heldBy == holder; }

    Ref<Object> GetAttractionTarget() const { return attractionTarget; }
    bool IsLockActive() const { return levelLockedOverlay->IsActive(); }
    void PlayLevelLockEffect();
    void EnableShopButton(bool enabled) override;
    void LevelLockInfoButtonClicked();
    void OpenShopAtLevelTickets();

protected:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    void OnFrame() override;
    void OnDisposed() override { CheckRunningAnimation(); }

    virtual LevelTrack& Track() const = 0;
    virtual bool IsTrackInitialized() const = 0;
    /// Once the track has loaded.
    virtual void AwaitTrack() = 0;
    virtual void FollowTrack(bool on) = 0;

    void Initialize();
    void OnLevelChange(int fromLevel, int toLevel);
    void UpdateLevelDisplay(float amount);
    void OnLevelLockUpdated();
    void UpdateNextLevelWeapon(int nextLevel);

private:
    void Refresh();
    void Follow(bool on);
    void OnShowAdditionalOverlay(bool isFirstPopupInStack);
    void OnHideAdditionalOverlay(bool isFirstPopupInStack);
    void ShowAsFinished(bool finished);
    void UpdateLevelLock(int level);
    void ShowProgress(float xp);
    Routine AnimateToCurrentLevelRoutine();
    Tween FillTo(float xp);
    void CheckRunningAnimation();
    void AnimationCompleted();

    Type type = Type::Menu;
    float animationDuration = 1;
    Ref<Animator> animator;
    Ref<Image> backgroundImage, levelBackgroundImage;
    Ref<Picture> normalSliderBGSprite, normalLevelSprite, maxedSliderBGSprite, maxedLevelSprite;
    Ref<Slider> progressSlider;
    Ref<Label> progressText, currentLevelText;
    Ref<Object> attractionTarget;
    Ref<Button> shopButton;
    Ref<Object> shopIcon;
    Ref<Image> nextLevelWeaponIcon;
    Ref<Animator> nextLevelWeaponPreviewAnimator;
    Ref<Object> nextLevelWeaponPreviewAnimatorRT, nextQuestionText;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    Ref<Object> levelSliderLockedOverlay, levelLockedOverlay, crown;
    Ref<Sound> countSoundEffect;
    LocalizedString playerMaxLevelStringL, levelLockInfoL;
    Ref<Particles> lockedEffectParticleSystem;
    EDITOR_FIELDS(LevelDisplay, Component, type, animationDuration, animator, backgroundImage, levelBackgroundImage,
                  normalSliderBGSprite, normalLevelSprite, maxedSliderBGSprite, maxedLevelSprite, progressSlider,
                  progressText, currentLevelText, attractionTarget, shopButton, shopIcon, nextLevelWeaponIcon,
                  nextLevelWeaponPreviewAnimator, nextLevelWeaponPreviewAnimatorRT, nextQuestionText,
                  weaponCustomizationOffsets, levelSliderLockedOverlay, levelLockedOverlay, crown, countSoundEffect,
                  playerMaxLevelStringL, levelLockInfoL, lockedEffectParticleSystem)
    OPERATIONS(LevelLockInfoButtonClicked, OpenShopAtLevelTickets)

    Ref<Component> heldBy;
    bool animating = false, filling = false, follows = false, pauseAnimation = false;
    int animationCurrentLevel = 0;
    float animationCurrentXP = 0;
    Vec2 defaultPreviewAnimationPos;
    Routine animation;
    Tween sliding;
    AudioPlaybackHandle countSound;
};
ENUM_NAMES(LevelDisplay::Type, Menu, Overlay)

/// The same over one of the tracks.
template <class TLevelManager>
class LevelDisplayOf : public LevelDisplay {
protected:
    LevelTrack& Track() const override { return *TLevelManager::Instance(); }
    bool IsTrackInitialized() const override { return TLevelManager::IsInitialized; }
    void AwaitTrack() override { TLevelManager::OnInitialized.Add(this, &LevelDisplayOf::Initialize); }
    void FollowTrack(bool on) override {
        Change(on, TLevelManager::OnLevelChange, &LevelDisplayOf::OnLevelChange);
        Change(on, TLevelManager::OnXPGained, &LevelDisplayOf::UpdateLevelDisplay);
        Change(on, TLevelManager::OnLevelLockUpdated, &LevelDisplayOf::OnLevelLockUpdated);
        Change(on, TLevelManager::OnCrownClaimed, &LevelDisplayOf::UpdateNextLevelWeapon);
    }

private:
    template <class E, class Operation>
    void Change(bool on, E& event, Operation operation) {
        on ? event.Add(this, operation) : event.Remove(this, operation);
    }
};

class PlayerLevelDisplay : public LevelDisplayOf<PlayerLevelManager> {
    EDITOR_FIELDS(PlayerLevelDisplay, LevelDisplay)
};
class SpecialLevelDisplay : public LevelDisplayOf<SpecialLevelManager> {
    EDITOR_FIELDS(SpecialLevelDisplay, LevelDisplay)
};

}  // namespace Zandrel
