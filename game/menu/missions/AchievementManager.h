#pragma once

#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

struct AchievementRank {
    std::string achievementId;  ///< with the platform
    Ref<MissionInfoData> missionInfo;
    int targetAmount = 0;  ///< in all
    RewardType rewardType{};
    int currencyRewardAmount = 0;
    RECORD_FIELDS(AchievementRank, achievementId, missionInfo, targetAmount, rewardType, currencyRewardAmount)
};
struct AchievementData {
    LocalizedString achievementTitle;
    std::vector<AchievementRank> ranks;
    const std::string& AchievementId() const { return ranks.at(0).missionInfo->Id(); }
    RECORD_FIELDS(AchievementData, achievementTitle, ranks)
};

/// Goals for a long time, in ranks that count on from one to the next.
class AchievementManager : public SingletonDDOL<AchievementManager>, public IPreloadable {
public:
    struct AchievementMissionStateModel {
        int CurrentAmount = 0, CurrentRankIndex = 0;  ///< after the last one: all are claimed
        bool IsCompleted = false;                     ///< its reward waits
        RECORD_FIELDS(AchievementMissionStateModel, CurrentAmount, CurrentRankIndex, IsCompleted)
    };
    static inline StaticEvent<const std::string&> onAchievementCompleted;

    const std::vector<AchievementData>& AllAchievements() const { return allAchievements; }
    const AchievementData* GetAchievementById(const std::string& id) const;
    AchievementMissionStateModel& StateOf(const std::string& id) { return model.MissionStates["Achievement_" + id]; }
    int NumberOfCollectableChallenges();
    /// Goes on to the next rank. Who calls it pays the reward, if there is one.
    const AchievementRank* ClaimAchievementReward(const std::string& id);

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.AchievementManager"; }

protected:
    void OnCreated() override;

private:
    struct AchievementsModel {
        std::map<std::string, AchievementMissionStateModel> MissionStates;
        RECORD_FIELDS(AchievementsModel, MissionStates)
    };
    Routine Load();
    void Save();
    void CreateMissionTracker();
    const AchievementRank* CurrentRank(const AchievementData& achievement);
    void CheckAndCompleteRanks(const AchievementData& achievement);

    std::vector<AchievementData> allAchievements;
    EDITOR_FIELDS(AchievementManager, SingletonDDOL<AchievementManager>, allAchievements)
    AchievementsModel model;
    std::unique_ptr<MissionTracker<const AchievementData*>> missionTracker;
    std::map<std::string, const AchievementData*> byMission;
    bool taskFinished = false;
};

}  // namespace Zandrel
