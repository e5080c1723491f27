#pragma once

#include "engine/Controls.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/NotEnoughPopups.h"

namespace Zandrel {

/// A mission: how far it is, and how to skip it.
class MultiplierLevelMissionPopupItem : public Component {
public:
    using Mission = MultiplierLevelManager::Mission;
    Event<> onProgressShown;
    void Setup(const Mission& mission);
    /// From what the player saw last.
    void PlayProgressAnimation();
    bool IsAnimatingProgress() const { return progressAnimation.IsRunning(); }
    void OnSkipButtonClicked();

private:
    MultiplierLevelManager::MissionState& State() { return MultiplierLevelManager::Instance()->StateOf(*assigned); }
    void ShowAmount(int amount);
    void ShowState();
    void Skipped();

    Ref<Image> missionIcon;
    Ref<Label> missionDescriptionText, progressText;
    Ref<Slider> progressSlider;
    Ref<Button> skipMissionButton;
    Ref<Image> skipMissionIcon;
    LocalizedString skipStringL;
    Ref<Label> skipMissionCostText;
    Ref<Object> completedOverlay;
    struct SkipSprites {
        Ref<Picture> skipwithGoldSprite, skipwithAdSprite;
        RECORD_FIELDS(SkipSprites, skipwithGoldSprite, skipwithAdSprite)
    };
    SkipSprites skipSprites;
    Ref<NotEnoughGoldPopup> notEnoughGoldPopup, notEnoughGoldNoRedirectPopup;
    float animationDuration = 1, animateProgressDelay = 0.5f;  // seconds
    EDITOR_FIELDS(MultiplierLevelMissionPopupItem, Component, missionIcon, missionDescriptionText, progressText,
                  progressSlider, skipMissionButton, skipMissionIcon, skipStringL, skipMissionCostText,
                  completedOverlay, skipSprites, notEnoughGoldPopup, notEnoughGoldNoRedirectPopup, animationDuration,
                  animateProgressDelay)
    const Mission* assigned = nullptr;
    Tween progressAnimation;
};

/// The missions that lead to the next multiplier. When all are done it brings the new ones.
class MultiplierLevelOverviewPopup : public UIPopup {
public:
    Ref<MultiplierLevelOverviewPopup> Initialize();
    void Close() override;
    bool ShowGoldDisplay() const override { return true; }

protected:
    void OnStarted() override { Initialize(); }

private:
    void SetupUI();
    void MarkInspected();
    void GoOnIfReady(float extraDelay);
    Routine MoveToNextLevel(float extraDelay);

    LocalizedString levelStringL;
    Ref<Label> currentLevelText, currentMultiplierText, nextMultiplierText;
    Ref<Object> wayToNext, maxLevelReachedObject;
    std::vector<Ref<MultiplierLevelMissionPopupItem>> missionItems;
    Ref<Button> closeButton;
    float transitionDelay = 0.25f;
    EDITOR_FIELDS(MultiplierLevelOverviewPopup, UIPopup, levelStringL, currentLevelText, currentMultiplierText,
                  nextMultiplierText, wayToNext, maxLevelReachedObject, missionItems, closeButton, transitionDelay)
    bool isTransitioning = false;
};

}  // namespace Zandrel
