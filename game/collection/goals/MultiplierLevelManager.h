#pragma once

#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

enum class MissionSkipType { Gold, Ad, None };
ENUM_NAMES(MissionSkipType, Gold, Ad, None)

/// The missions of one level.
class MultiplierLevelData : public Identifiable {
public:
    struct MultiplierLevel {
        Ref<MissionInfoData> missionInfo;
        int amountToReach = 0;
        MissionSkipType skipType{};
        int skipCost = 0;  ///< in gold
        RECORD_FIELDS(MultiplierLevel, missionInfo, amountToReach, skipType, skipCost)
    };
    const std::vector<MultiplierLevel>& Missions() const { return missions; }

private:
    std::vector<MultiplierLevel> missions;
    EDITOR_FIELDS(MultiplierLevelData, Identifiable, missions)
};

/// By how much every score counts. The next level is there to be claimed once all missions of this one are done or
/// skipped.
class MultiplierLevelManager : public SingletonDDOL<MultiplierLevelManager>, public IPreloadable {
public:
    using Mission = MultiplierLevelData::MultiplierLevel;
    struct MissionWrapper {
        const Mission* mission = nullptr;
        int Level = 0;
        bool operator==(const MissionWrapper&) const = default;
    };
    static inline StaticEvent<int> onMultiplierLevelIncreased;
    static inline StaticEvent<const MissionWrapper&> onMissionCompleted;

    /// 1 also while there is no manager.
    static int CurrentLevel() { return Instance() ? Instance()->model.CurrentMultiplierLevel : 1; }
    int MaxMultiplierLevel() const { return static_cast<int>(allMultiplierLevels.size()) + 1; }
    static bool IsReadyToLevelUp() { return Instance() && Instance()->isReadyToLevelUp; }
    /// Empty at the top.
    const std::vector<Mission>& CurrentMissions() const;
    void TriggerLevelIncrease();

    // --- a mission of the present level
    struct MissionState {
        int CurrentAmount = 0, LastDisplayedAmount = 0;
        bool IsCompleted = false, IsSkipped = false, HasInspected = false;
        MissionSkipType SkipType{};
        bool IsDone() const { return IsCompleted || IsSkipped; }
        RECORD_FIELDS(MissionState, CurrentAmount, LastDisplayedAmount, IsCompleted, IsSkipped, HasInspected, SkipType)
    };
    MissionState& StateOf(const Mission& mission) { return StateOf(CurrentLevel(), mission); }
    int NumberOfInspectableMissions();
    bool TrySkipMissionWithGold(const Mission& mission);
    bool SkipMissionWithAd(const Mission& mission);

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.MultiplierLevelManager"; }

protected:
    void OnCreated() override;

private:
    struct MultiplierLevelModel {
        std::map<std::string, MissionState> MissionStates;
        int CurrentMultiplierLevel = 1;
        RECORD_FIELDS(MultiplierLevelModel, MissionStates, CurrentMultiplierLevel)
    };
    Routine Load();
    void MergeStates();
    void Save();
    void CreateMissionTracker();
    MissionState& StateOf(int level, const Mission& mission);
    void CheckLevelCompletion();

    std::vector<Ref<MultiplierLevelData>> allMultiplierLevels;
    bool debugLevelActive = false;
    int debugLevel = 1;
    EDITOR_FIELDS(MultiplierLevelManager, SingletonDDOL<MultiplierLevelManager>, allMultiplierLevels, debugLevelActive,
                  debugLevel)
    MultiplierLevelModel model;
    std::unique_ptr<MissionTracker<MissionWrapper>> missionTracker;
    bool isReadyToLevelUp = false, taskFinished = false;
};

}  // namespace Zandrel
