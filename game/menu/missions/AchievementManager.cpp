#include "game/menu/missions/AchievementManager.h"

#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/round/Statistics.h"

namespace Zandrel {

COMPONENT(AchievementManager);

namespace {

/// What the player has done in all his rounds, for the missions about that.
std::optional<int> FromStatistics(MissionType type) {
    using Keys = DataManagerKeys;
    switch (type) {
        case MissionType::DestroyBoxes: return Statistics::BoxesDestroyed();
        case MissionType::CollectPowerups: return DataManager::LoadInt(Keys::TOTAL_POWERUPS_COLLECTED);
        case MissionType::ConsumeBoosters: return DataManager::LoadInt(Keys::TOTAL_BOOSTERS_CONSUMED);
        case MissionType::ReachScoreInClassicMode: return DataManager::LoadInt(Keys::GAMEMODE_CLASSIC_HIGHSCORE);
        case MissionType::ReachScoreInHardcoreMode: return DataManager::LoadInt(Keys::GAMEMODE_HARDCORE_HIGHSCORE);
        case MissionType::ReachCombo: return Statistics::HighestCombo();
        default: return {};
    }
}

}  // namespace

// --- the record

void AchievementManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    std::erase_if(allAchievements, [](const AchievementData& each) { return each.ranks.empty(); });
    Preloader::AddLoadable(this);
    DataManager::onBeforeSavingSavefile.Add(this, &AchievementManager::Save);
}

Routine AchievementManager::Load() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized && ValidatedDateProvider::Initialized; });
    model = Records::Load<AchievementsModel>(DataManagerKeys::ACHIEVEMENTS_SYSTEM);
    CreateMissionTracker();
    taskFinished = true;
}
void AchievementManager::Save() {
    if (taskFinished) Records::Save(model, DataManagerKeys::ACHIEVEMENTS_SYSTEM);
}

const AchievementData* AchievementManager::GetAchievementById(const std::string& id) const {
    auto found = std::find_if(allAchievements.begin(), allAchievements.end(),
                              [&](const AchievementData& each) { return each.AchievementId() == id; });
    return found == allAchievements.end() ? nullptr : &*found;
}
int AchievementManager::NumberOfCollectableChallenges() {
    return static_cast<int>(
        std::count_if(allAchievements.begin(), allAchievements.end(),
                      [this](const AchievementData& each) { return StateOf(each.AchievementId()).IsCompleted; }));
}

// --- ranks

const AchievementRank* AchievementManager::CurrentRank(const AchievementData& achievement) {
    size_t rank = static_cast<size_t>(StateOf(achievement.AchievementId()).CurrentRankIndex);
    return rank < achievement.ranks.size() ? &achievement.ranks[rank] : nullptr;
}

void AchievementManager::CheckAndCompleteRanks(const AchievementData& achievement) {
    AchievementMissionStateModel& state = StateOf(achievement.AchievementId());
    const AchievementRank* rank = CurrentRank(achievement);
    bool reached = rank && state.CurrentAmount >= rank->targetAmount;
    if (std::exchange(state.IsCompleted, reached) != reached && reached)
        onAchievementCompleted.Raise(achievement.AchievementId());
}

void AchievementManager::CreateMissionTracker() {
    using Tracker = MissionTracker<const AchievementData*>;
    Tracker::Owner owner;
    owner.getMissionInfo = [this](const AchievementData* each) { return CurrentRank(*each)->missionInfo; };
    owner.getCurrentAmount = [this](const std::string& id) {
        return StateOf(byMission[id]->AchievementId()).CurrentAmount;
    };
    owner.setCurrentAmount = [this](const std::string& id, int amount) {
        StateOf(byMission[id]->AchievementId()).CurrentAmount = amount;
    };
    owner.isCompleted = [this](const AchievementData* each, int amount) {
        const AchievementRank* rank = CurrentRank(*each);
        return rank && amount >= rank->targetAmount;
    };
    owner.onMissionCompleted = [this](const AchievementData* each) { CheckAndCompleteRanks(*each); };
    missionTracker = std::make_unique<Tracker>(owner);
    byMission.clear();
    for (const AchievementData& achievement : allAchievements) {
        const AchievementRank* rank = CurrentRank(achievement);
        if (!rank) StateOf(achievement.AchievementId()).IsCompleted = false;  // all are claimed
        if (!rank || !byMission.emplace(rank->missionInfo->Id(), &achievement).second) continue;
        if (std::optional<int> known = FromStatistics(rank->missionInfo->Type()))
            StateOf(achievement.AchievementId()).CurrentAmount = *known;
        missionTracker->AddMission(&achievement);
        CheckAndCompleteRanks(achievement);
    }
}

const AchievementRank* AchievementManager::ClaimAchievementReward(const std::string& id) {
    const AchievementData* achievement = GetAchievementById(id);
    AchievementMissionStateModel& state = StateOf(id);
    const AchievementRank* claimed = achievement ? CurrentRank(*achievement) : nullptr;
    if (!claimed || !std::exchange(state.IsCompleted, false)) return nullptr;
    GameServicesManager::UnlockNativeAchievement(claimed->achievementId);
    if (*AppState::AppInstallDate >= DateTime::Of(2025, 5, 1))
        Analytics::LogCustomEvent("achievement_unlocked", {{"achievement_id", id}});
    state.CurrentRankIndex++;
    CreateMissionTracker();
    return claimed;
}

}  // namespace Zandrel
