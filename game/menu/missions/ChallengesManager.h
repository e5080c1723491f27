#pragma once

#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/Records.h"

namespace Zandrel {

enum class ChallengeDifficulty { Easy, Normal, Hard };
ENUM_NAMES(ChallengeDifficulty, Easy, Normal, Hard)
enum class ChallengeRewardType { Gold, XP };
ENUM_NAMES(ChallengeRewardType, Gold, XP)

/// The missions of which the daily ones are drawn.
class SharedChallengeInfoData : public Asset {
public:
    const std::vector<Ref<MissionInfoData>>& ChallengeMissions() const { return challengeMissions; }

private:
    std::vector<Ref<MissionInfoData>> challengeMissions;
    EDITOR_FIELDS(SharedChallengeInfoData, Asset, challengeMissions)
};

/// One mission of each difficulty, for a day or a week by the trusted date. What has run out is replaced at the next
/// start or when the player asks for it.
class ChallengesManager : public SingletonDDOL<ChallengesManager>, public IPreloadable {
public:
    struct Challenge {
        Ref<MissionInfoData> missionInfoData;
        int xpReward = 0, goldReward = 0;
        ChallengeDifficulty challengeDifficulty{};
        int amountToReach = 0;
        bool operator==(const Challenge& o) const { return missionInfoData == o.missionInfoData; }
    };
    struct ChallengeStateModel {
        int CurrentAmount = 0;
        bool HasCollected = false;
        ChallengeRewardType RewardType{};
        RECORD_FIELDS(ChallengeStateModel, CurrentAmount, HasCollected, RewardType)
    };
    static inline StaticEvent<const Challenge&> onChallengeCompleted;

    const std::vector<Challenge>& ActiveChallenges() const { return activeChallenges; }
    ChallengeStateModel& StateOf(const Challenge& challenge) { return *StateOf(challenge.missionInfoData->Id()); }
    bool IsCollectable(const Challenge& challenge);
    int NumberOfCollectableChallenges();
    DateTime ExpireAt() const { return model.ExpireAt; }
    /// Seconds for which these still count.
    double SecondsLeft(DateTime now) const;
    /// Draws new ones; without a trusted date the old ones stay.
    void RefreshChallenges();

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }

protected:
    void OnCreated() override;
    virtual double ChallengeExpireAfter() const = 0;  ///< in days
    virtual const DataManagerKeys::Key& ModelSaveKey() const = 0;
    virtual std::string CompletedChallengeEventName() const = 0;

private:
    struct FirstChallengeConfig {
        Ref<MissionInfoData> mission;
        ChallengeDifficulty difficulty{};
        RECORD_FIELDS(FirstChallengeConfig, mission, difficulty)
    };
    struct ChallengeLimiter {
        MissionType type{};
        int limit = 0;
        RECORD_FIELDS(ChallengeLimiter, type, limit)
    };
    struct ChallengeRewardConfig {
        ChallengeDifficulty difficulty{};
        int xpReward = 10, goldReward = 10;
        RECORD_FIELDS(ChallengeRewardConfig, difficulty, xpReward, goldReward)
    };
    struct ChallengeAmountConfig {
        MissionType missionType{};
        int easyAmount = 10, mediumAmount = 10, hardAmount = 10;
        RECORD_FIELDS(ChallengeAmountConfig, missionType, easyAmount, mediumAmount, hardAmount)
    };
    struct ChallengeModel {
        Records::Ordered<ChallengeStateModel> ActiveChallengeStates;  // by mission, the easy one first
        DateTime ExpireAt;
        RECORD_FIELDS(ChallengeModel, ActiveChallengeStates, ExpireAt)
    };

    Routine Load();
    void Save();
    bool Restore();
    void Begin(const std::vector<Ref<MissionInfoData>>& missions, DateTime now);
    std::vector<Ref<MissionInfoData>> Draw() const;
    Challenge CreateChallenge(Ref<MissionInfoData> mission, ChallengeDifficulty difficulty) const;
    ChallengeStateModel* StateOf(const std::string& missionId);
    void CreateMissionTracker();

    Ref<SharedChallengeInfoData> sharedChallengeInfoData;
    std::vector<FirstChallengeConfig> firstChallenges;
    std::vector<ChallengeLimiter> challengeLimiters;
    std::vector<ChallengeRewardConfig> rewardConfigs;
    std::vector<ChallengeAmountConfig> amountConfigs;
    EDITOR_FIELDS(ChallengesManager, SingletonDDOL<ChallengesManager>, sharedChallengeInfoData, firstChallenges,
                  challengeLimiters, rewardConfigs, amountConfigs)
    std::vector<Challenge> activeChallenges;
    ChallengeModel model;
    std::unique_ptr<MissionTracker<Challenge>> missionTracker;
    bool taskFinished = false;
};

class DailyChallengeManager : public ChallengesManager {
    double ChallengeExpireAfter() const override { return 1; }
    const DataManagerKeys::Key& ModelSaveKey() const override { return DataManagerKeys::DAILY_CHALLENGES; }
    std::string CompletedChallengeEventName() const override { return "daily_challenge_completed"; }
    std::string PreloadableName() const override { return "Zandrel.DailyChallengeManager"; }
    EDITOR_FIELDS(DailyChallengeManager, ChallengesManager)
};
class WeeklyChallengeManager : public ChallengesManager {
    double ChallengeExpireAfter() const override { return 7; }
    const DataManagerKeys::Key& ModelSaveKey() const override { return DataManagerKeys::WEEKLY_CHALLENGES; }
    std::string CompletedChallengeEventName() const override { return "weekly_challenge_completed"; }
    std::string PreloadableName() const override { return "Zandrel.WeeklyChallengeManager"; }
    EDITOR_FIELDS(WeeklyChallengeManager, ChallengesManager)
};

}  // namespace Zandrel
