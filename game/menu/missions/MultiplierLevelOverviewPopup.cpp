#include "engine/Controls.h"
#include "engine/Scenes.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/missions/BadgeButton.h"
#include "morvique/LanguageTextFixer.h"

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

protected:
    void OnCreated() override {
        skipMissionButton->onClick.Add(this, &MultiplierLevelMissionPopupItem::OnSkipButtonClicked);
    }

private:
    void OnSkipButtonClicked();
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
COMPONENT(MultiplierLevelMissionPopupItem);

/// The missions that lead to the next multiplier. When all are done it brings the new ones.
class MultiplierLevelOverviewPopup : public UIPopup {
public:
    void Close() override;
    bool ShowGoldDisplay() const override { return true; }

protected:
    void OnStarted() override;

private:
    void SetupUI();
    void ShowProgress();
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
COMPONENT(MultiplierLevelOverviewPopup);

namespace {
constexpr float kTimeToLook = 1;  // seconds, at missions that were all done before
using ExtensionMethods::FormatWithSeparators;
}  // namespace

// --- a mission

void MultiplierLevelMissionPopupItem::Setup(const Mission& mission) {
    assigned = &mission;
    missionIcon->picture = mission.missionInfo->Icon();
    Write(missionDescriptionText, mission.missionInfo->Text(mission.amountToReach));
    progressSlider->SetMax(static_cast<float>(mission.amountToReach));
    ShowAmount(State().LastDisplayedAmount);
    ShowState();
}

void MultiplierLevelMissionPopupItem::ShowAmount(int amount) {
    progressSlider->SetValueSilently(static_cast<float>(amount));
    Write(progressText, FormatWithSeparators(amount) + " / " + FormatWithSeparators(assigned->amountToReach));
}

void MultiplierLevelMissionPopupItem::ShowState() {
    bool done = State().IsDone() && State().LastDisplayedAmount >= State().CurrentAmount,
         byAd = assigned->skipType == MissionSkipType::Ad;
    completedOverlay->SetActive(done);
    skipMissionButton->object->SetActive(!State().IsDone() && assigned->skipType != MissionSkipType::None);
    skipMissionIcon->picture = byAd ? skipSprites.skipwithAdSprite : skipSprites.skipwithGoldSprite;
    Write(skipMissionCostText, byAd ? skipStringL.Value() : FormatWithSeparators(assigned->skipCost));
}

void MultiplierLevelMissionPopupItem::PlayProgressAnimation() {
    int from = State().LastDisplayedAmount, to = State().CurrentAmount;
    if (from >= to) {
        ShowAmount(to);
        return ShowState();
    }
    State().LastDisplayedAmount = to;
    progressAnimation.Kill();
    progressAnimation = ChangeValue(this, from, to, animationDuration, [this](int amount) { ShowAmount(amount); })
                            .After(animateProgressDelay)
                            .InRealTime()
                            .Then(For(this, [this] {
                                ShowState();
                                onProgressShown.Raise();
                            }));
}

void MultiplierLevelMissionPopupItem::OnSkipButtonClicked() {
    if (assigned->skipType == MissionSkipType::Ad) {
        AdManager::Instance()->RewardedAds()->TryShowAd(
            RewardedAdTypes::MultiplierLevelMission, [mission = assigned, self = Ref(this)] {
                bool isSkipped = MultiplierLevelManager::Instance()->SkipMissionWithAd(*mission);
                if (isSkipped && self && self->assigned == mission) self->Skipped();
            });
    } else if (MultiplierLevelManager::Instance()->TrySkipMissionWithGold(*assigned)) {
        Skipped();
    } else {
        bool inMenu = engine::Scenes::ActiveIndex() == static_cast<int>(Scenes::Menu);
        DisplayManager::Instance()->CreatePopup(inMenu ? notEnoughGoldPopup : notEnoughGoldNoRedirectPopup);
    }
}

void MultiplierLevelMissionPopupItem::Skipped() {
    Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
    State().CurrentAmount = assigned->amountToReach;
    skipMissionButton->object->SetActive(false);
    PlayProgressAnimation();
}

// --- all of them

void MultiplierLevelOverviewPopup::OnStarted() {
    for (Ref<MultiplierLevelMissionPopupItem> item : missionItems)
        item->onProgressShown.Add(For(this, [this] { GoOnIfReady(0); }));
    SetupUI();
    closeButton->SetEnabled(!MultiplierLevelManager::IsReadyToLevelUp());
    ShowProgress();
}

void MultiplierLevelOverviewPopup::SetupUI() {
    Ref<MultiplierLevelManager> manager = MultiplierLevelManager::Instance();
    const auto& missions = manager->CurrentMissions();
    std::string level = std::to_string(MultiplierLevelManager::CurrentLevel());
    Write(currentLevelText, levelStringL.Value() + ": " + level + "/" + std::to_string(manager->MaxMultiplierLevel()));
    Write(currentMultiplierText, "x" + level);
    Write(nextMultiplierText, "x" + std::to_string(MultiplierLevelManager::CurrentLevel() + 1));
    wayToNext->SetActive(!missions.empty());
    maxLevelReachedObject->SetActive(missions.empty());
    for (size_t i = 0; i < missionItems.size(); i++) {
        missionItems[i]->object->SetActive(i < missions.size());
        if (i < missions.size()) missionItems[i]->Setup(missions[i]);
    }
}

void MultiplierLevelOverviewPopup::ShowProgress() {
    for (auto item : missionItems) {
        if (item->object->IsActive()) item->PlayProgressAnimation();
    }
    Ref<MultiplierLevelManager> manager = MultiplierLevelManager::Instance();
    for (const auto& mission : manager->CurrentMissions()) {
        if (manager->StateOf(mission).IsDone()) manager->StateOf(mission).HasInspected = true;
    }
    GoOnIfReady(kTimeToLook);
}

void MultiplierLevelOverviewPopup::Close() {
    if (!isTransitioning) UIPopup::Close();
}

void MultiplierLevelOverviewPopup::GoOnIfReady(float extraDelay) {
    bool animating =
        std::any_of(missionItems.begin(), missionItems.end(), [](auto item) { return item->IsAnimatingProgress(); });
    if (MultiplierLevelManager::IsReadyToLevelUp() && !animating && !std::exchange(isTransitioning, true))
        MoveToNextLevel(extraDelay);
}

Routine MultiplierLevelOverviewPopup::MoveToNextLevel(float extraDelay) {
    constexpr float kGone = 0.3f, kComes = 0.3f;
    co_await RealSeconds(transitionDelay + extraDelay);
    for (auto item : missionItems) ScaleTo(item->object, {}, kGone).With(Ease::InBack).InRealTime();
    co_await RealSeconds(kGone);
    MultiplierLevelManager::Instance()->TriggerLevelIncrease();
    SetupUI();
    for (auto item : missionItems) co_await ScaleTo(item->object, {1, 1}, kComes).With(Ease::OutBack).InRealTime();
    closeButton->SetEnabled(true);
    isTransitioning = false;
    ShowProgress();
}

// --- the button that leads there

class MultiplierLevelButton : public BadgeButton {
    int GetNotificationAmount() const override {
        return MultiplierLevelManager::Instance()->NumberOfInspectableMissions();
    }
    EDITOR_FIELDS(MultiplierLevelButton, BadgeButton)
};
COMPONENT(MultiplierLevelButton);

}  // namespace Zandrel
