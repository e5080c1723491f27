// The daily missions and the feats, behind one button.
#include "engine/Scrolling.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/PluralFormatter.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/widgets/TabBar.h"
#include "game/menu/missions/AchievementManager.h"
#include "game/menu/missions/BadgeButton.h"
#include "game/menu/missions/ChallengesManager.h"
#include "game/menu/rewards/Rewards.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

namespace {

int CollectableMissions() { return ChallengesManager::Instance()->NumberOfCollectableChallenges(); }
int CollectableFeats() { return AchievementManager::Instance()->NumberOfCollectableChallenges(); }

}  // namespace

/// What a row of both lists shows: how far the mission is, and the reward that waits.
class MissionRow : public Component {
protected:
    void ShowProgress(int amount, int target) {
        Write(progressText,
              ExtensionMethods::FormatWithSeparators(amount) + " / " + ExtensionMethods::FormatWithSeparators(target));
        progressSlider->SetMax(static_cast<float>(target));
        progressSlider->SetValueSilently(static_cast<float>(std::min(amount, target)));
    }
    void ShowReward(bool isCollected, bool isCollectable, int amount, Ref<Picture> icon) {
        completedOverlay->SetActive(isCollected);
        rewardButton->object->SetActive(isCollectable);
        rewardIcons.front()->object->Parent()->SetActive(!isCollected && !isCollectable);
        for (Ref<Image> image : rewardIcons) {
            if (icon) image->picture = icon;
        }
        for (Ref<Label> label : rewardAmounts) Write(label, ExtensionMethods::FormatWithSeparators(amount));
    }

    Ref<Label> progressText;
    Ref<Slider> progressSlider;
    Ref<Button> rewardButton;
    std::vector<Ref<Image>> rewardIcons;  // while it is open, and on the button
    std::vector<Ref<Label>> rewardAmounts;
    Ref<Object> completedOverlay;

private:
    EDITOR_FIELDS(MissionRow, Component, progressText, progressSlider, rewardButton, rewardIcons, rewardAmounts,
                  completedOverlay)
};
COMPONENT(MissionRow);

// --- daily missions

class DailyChallengesTaskItem : public MissionRow {
public:
    void Setup(const ChallengesManager::Challenge& challenge) {
        if (!assignedDailyChallenge) rewardButton->onClick.Add(this, &DailyChallengesTaskItem::Claim);
        assignedDailyChallenge = challenge;
        Write(challengeDescription, challenge.missionInfoData->Text(challenge.amountToReach));
        static const char* const kNames[] = {"mission.easy", "mission.normal", "mission.hard"};
        missionIcon->picture = challenge.missionInfoData->Icon();
        Write(difficultyText, LocalizedString(kNames[static_cast<size_t>(challenge.challengeDifficulty)]));
        Refresh();
    }

private:
    struct RewardDifficultySprite {
        ChallengeDifficulty difficulty{};
        Ref<Picture> rewardSpriteGold, rewardSpriteXp;
        RECORD_FIELDS(RewardDifficultySprite, difficulty, rewardSpriteGold, rewardSpriteXp)
    };
    ChallengesManager::ChallengeStateModel& State() {
        return ChallengesManager::Instance()->StateOf(*assignedDailyChallenge);
    }
    bool PaysXP() { return State().RewardType == ChallengeRewardType::XP; }
    int Reward() {
        return PaysXP() ? Rewards::Scaled(RewardType::XP, assignedDailyChallenge->xpReward)
                        : Rewards::Scaled(RewardType::Gold, assignedDailyChallenge->goldReward);
    }
    void Refresh() {
        Ref<Picture> icon;
        for (const RewardDifficultySprite& each : rewardDifficultySprites) {
            if (each.difficulty == assignedDailyChallenge->challengeDifficulty)
                icon = PaysXP() ? each.rewardSpriteXp : each.rewardSpriteGold;
        }
        ShowProgress(State().CurrentAmount, assignedDailyChallenge->amountToReach);
        ShowReward(State().HasCollected, ChallengesManager::Instance()->IsCollectable(*assignedDailyChallenge),
                   Reward(), icon);
    }
    void Claim() {
        if (!ChallengesManager::Instance()->IsCollectable(*assignedDailyChallenge)) return;
        State().HasCollected = true;
        Rewards::Show({Rewards::Pay(PaysXP() ? RewardType::XP : RewardType::Gold, Reward())}, false);
        DataManager::SaveSavefile();
    }

    Ref<Image> missionIcon;
    Ref<Label> difficultyText, challengeDescription;
    std::vector<RewardDifficultySprite> rewardDifficultySprites;
    EDITOR_FIELDS(DailyChallengesTaskItem, MissionRow, missionIcon, difficultyText, challengeDescription,
                  rewardDifficultySprites)
    std::optional<ChallengesManager::Challenge> assignedDailyChallenge;
};
COMPONENT(DailyChallengesTaskItem);

class DailyChallengesOverview : public Component {
public:
    void OnReconnectButtonClick() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, false); }
    void OnRefreshButtonClick() {
        constexpr float kShown = 1;
        debugStart = Clock::RealNow();
        loadingPopup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
        if (loadingPopup) loadingPopup->UpdateText(refreshingString);
        ChallengesManager::Instance()->RefreshChallenges();
        ExtensionMethods::CallAfterDelayUnscaledTime(
            this,
            [this] {
                if (loadingPopup) loadingPopup->Close();
            },
            kShown);
    }

protected:
    void OnStarted() override { KeepUpToDate(this, &DailyChallengesOverview::SetupUI); }
    void OnDisposed() override {
        if (loadingPopup) loadingPopup->Close();
    }

private:
    void SetupUI() {
        const auto& challenges = ChallengesManager::Instance()->ActiveChallenges();
        for (size_t i = 0; i < std::min(challenges.size(), dailyChallengeItems.size()); i++)
            dailyChallengeItems[i]->Setup(challenges[i]);
        SetupValidatedArea();
    }
    void SetupValidatedArea() {
        std::optional<DateTime> now = ValidatedDateProvider::Date();
        double left = now ? ChallengesManager::Instance()->SecondsLeft(*now) : 0;
        if (debugRefreshing) left = std::min(left, debugStart + kDebugSeconds - Clock::RealNow());
        reconnectButton->object->Parent()->SetActive(!now);
        refreshButton->object->SetActive(now && left <= 0);
        timerContainer->SetActive(left > 0);
        int seconds = static_cast<int>(left);
        std::string time = PluralFormatter::Format(
            timeFormatHmsL, {static_cast<double>(seconds / 3600), static_cast<double>(seconds / 60 % 60),
                             static_cast<double>(seconds % 60)});
        Write(resetTimerText, resetsInL.Value() + " " + time);
    }

    static constexpr double kDebugSeconds = 4;
    bool debugRefreshing = false;  // these missions run out while one watches
    std::vector<Ref<DailyChallengesTaskItem>> dailyChallengeItems;
    Ref<Object> timerContainer;
    Ref<Label> resetTimerText;
    Ref<Button> reconnectButton, refreshButton;
    LocalizedString refreshingString, resetsInL, timeFormatHmsL;
    EDITOR_FIELDS(DailyChallengesOverview, Component, debugRefreshing, dailyChallengeItems, timerContainer,
                  resetTimerText, reconnectButton, refreshButton, refreshingString, resetsInL, timeFormatHmsL)
    OPERATIONS(OnReconnectButtonClick, OnRefreshButtonClick)
    Ref<LoadingPopup> loadingPopup;
    double debugStart = Clock::RealNow();
};
COMPONENT(DailyChallengesOverview);

// --- feats

class AchievementsTaskItem : public MissionRow {
public:
    void Setup(const AchievementData& achievement) {
        assignedAchievement = &achievement;
        rewardButton->onClick.Add(this, &AchievementsTaskItem::Claim);
        KeepUpToDate(this, &AchievementsTaskItem::Refresh);
    }
    bool HasReward() const { return rewardButton->object->IsActive(); }

private:
    void Refresh() {
        const AchievementData& achievement = *assignedAchievement;
        const AchievementManager::AchievementMissionStateModel& state =
            AchievementManager::Instance()->StateOf(achievement.AchievementId());
        size_t ranks = achievement.ranks.size(),
               shown = std::min(static_cast<size_t>(state.CurrentRankIndex), ranks - 1);
        const AchievementRank& rank = achievement.ranks[shown];
        bool finished = static_cast<size_t>(state.CurrentRankIndex) >= ranks;
        static const char* const kNumerals[] = {"I", "II", "III", "IV"};
        std::string numeral =
            ranks == 1 ? "" : " " + (shown < std::size(kNumerals) ? kNumerals[shown] : std::to_string(shown + 1));
        std::string title = achievement.achievementTitle.Value() + numeral;
        // A line would run through what Arabic letters have below them.
        Write(achievementTitle, LanguageTextFixer::ContainsArabic(title) ? title : "<u>" + title + "</u>");
        Write(missionDescription, rank.missionInfo->Text(rank.targetAmount));
        if (!rankIcons.empty())
            rankImage->picture = rankIcons[ranks == 1 ? rankIcons.size() - 1 : std::min(shown, rankIcons.size() - 1)];
        rankImage->colour = rankImage->colour.WithAlpha(finished || state.IsCompleted ? 1 : 0.5f);
        ShowProgress(state.CurrentAmount, rank.targetAmount);
        ShowReward(finished, state.IsCompleted, rank.currencyRewardAmount, Rewards::IconOf(rank.rewardType));
    }
    void Claim() {
        const AchievementRank* claimed =
            AchievementManager::Instance()->ClaimAchievementReward(assignedAchievement->AchievementId());
        if (!claimed) return;
        Rewards::PayAndShow(claimed->rewardType, claimed->currencyRewardAmount);
        DataManager::SaveSavefile();
    }

    Ref<Label> achievementTitle, missionDescription;
    Ref<Image> rankImage;
    std::vector<Ref<Picture>> rankIcons;
    EDITOR_FIELDS(AchievementsTaskItem, MissionRow, achievementTitle, missionDescription, rankImage, rankIcons)
    const AchievementData* assignedAchievement = nullptr;
};
COMPONENT(AchievementsTaskItem);

class AchievementsOverview : public Component {
public:
    void ReauthenticateButton() { GameServicesManager::Instance()->AttemptToReauthenticate(); }

protected:
    void OnStarted() override {
        for (const AchievementData& achievement : AchievementManager::Instance()->AllAchievements()) {
            items.push_back(Instantiate(achievementTaskItemTemplate, achievementsContent));
            items.back()->Setup(achievement);
        }
        ShowFirstReward();
        KeepUpToDate(this, &AchievementsOverview::ShowSignIn);
    }

private:
    void ShowFirstReward() {
        auto first = std::find_if(items.begin(), items.end(), [](auto& item) { return item->HasReward(); });
        if (first != items.end()) object->Find<ScrollView>()->ShowInMiddle(*(*first)->object);
    }
    void ShowSignIn() { notAuthenticatedOverlay->SetActive(!GameServicesManager::IsAuthenticated()); }

    Ref<Object> achievementsContent;
    Ref<AchievementsTaskItem> achievementTaskItemTemplate;
    Ref<Object> notAuthenticatedOverlay;
    EDITOR_FIELDS(AchievementsOverview, Component, achievementsContent, achievementTaskItemTemplate,
                  notAuthenticatedOverlay)
    OPERATIONS(ReauthenticateButton)
    std::vector<Ref<AchievementsTaskItem>> items;
};
COMPONENT(AchievementsOverview);

// --- the popup, and the buttons that count

/// Opens where a reward waits.
class MissionsPopup : public UIPopup {
protected:
    void OnStarted() override {
        constexpr int kDaily = 0, kFeats = 2;
        tabBar->Initialize({}, CollectableMissions() == 0 && CollectableFeats() > 0 ? kFeats : kDaily);
    }

private:
    Ref<TabBar> tabBar;
    EDITOR_FIELDS(MissionsPopup, UIPopup, tabBar)
};
COMPONENT(MissionsPopup);

class AchievementsTabButton : public BadgeButton {
    int GetNotificationAmount() const override { return CollectableFeats(); }
    EDITOR_FIELDS(AchievementsTabButton, BadgeButton)
};
COMPONENT(AchievementsTabButton);

class DailyChallengesTabButton : public BadgeButton {
    int GetNotificationAmount() const override { return CollectableMissions(); }
    EDITOR_FIELDS(DailyChallengesTabButton, BadgeButton)
};
COMPONENT(DailyChallengesTabButton);

class MissionsButton : public BadgeButton {
    int GetNotificationAmount() const override { return CollectableFeats() + CollectableMissions(); }
    EDITOR_FIELDS(MissionsButton, BadgeButton)
};
COMPONENT(MissionsButton);

}  // namespace Zandrel
