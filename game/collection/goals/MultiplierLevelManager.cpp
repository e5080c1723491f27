#include "game/collection/goals/MultiplierLevelManager.h"

#include "game/collection/balances/GoldManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

ASSET(MultiplierLevelData);
COMPONENT(MultiplierLevelManager);

// --- the record

void MultiplierLevelManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    DataManager::onBeforeSavingSavefile.Add(this, &MultiplierLevelManager::Save);
}

Routine MultiplierLevelManager::Load() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized && ValidatedDateProvider::Initialized; });
    model = Records::Load<MultiplierLevelModel>(DataManagerKeys::MULTIPLIER_SYSTEM);
    if (debugLevelActive) model.CurrentMultiplierLevel = debugLevel;
    model.CurrentMultiplierLevel = std::clamp(model.CurrentMultiplierLevel, 1, MaxMultiplierLevel());
    MergeStates();
    Records::Save(model, DataManagerKeys::MULTIPLIER_SYSTEM);
    CreateMissionTracker();
    CheckLevelCompletion();
    taskFinished = true;
}
void MultiplierLevelManager::Save() {
    if (taskFinished) Records::Save(model, DataManagerKeys::MULTIPLIER_SYSTEM);
}

/// The missions may have changed since the record was written.
void MultiplierLevelManager::MergeStates() {
    for (size_t i = 0; i < allMultiplierLevels.size(); i++) {
        for (const Mission& mission : allMultiplierLevels[i]->Missions())
            StateOf(static_cast<int>(i) + 1, mission).SkipType = mission.skipType;
    }
    for (const Mission& mission : CurrentMissions()) {
        MissionState& state = StateOf(mission);
        if (!state.IsSkipped) state.IsCompleted = state.CurrentAmount >= mission.amountToReach;
    }
}

MultiplierLevelManager::MissionState& MultiplierLevelManager::StateOf(int level, const Mission& mission) {
    return model.MissionStates["Level_" + std::to_string(level) + "_" + mission.missionInfo->Id()];
}

const std::vector<MultiplierLevelManager::Mission>& MultiplierLevelManager::CurrentMissions() const {
    static const std::vector<Mission> none;
    size_t index = static_cast<size_t>(model.CurrentMultiplierLevel - 1);
    return index < allMultiplierLevels.size() ? allMultiplierLevels[index]->Missions() : none;
}

int MultiplierLevelManager::NumberOfInspectableMissions() {
    return static_cast<int>(
        std::count_if(CurrentMissions().begin(), CurrentMissions().end(), [this](const Mission& mission) {
            const MissionState& state = StateOf(mission);
            return state.IsDone() && !state.HasInspected;
        }));
}

// --- from level to level

void MultiplierLevelManager::CreateMissionTracker() {
    using Tracker = MissionTracker<MissionWrapper>;
    int level = model.CurrentMultiplierLevel;
    auto find = [this](const std::string& id) -> const Mission& {
        return *std::find_if(CurrentMissions().begin(), CurrentMissions().end(),
                             [&](const Mission& each) { return each.missionInfo->Id() == id; });
    };
    Tracker::Owner owner;
    owner.getMissionInfo = [](const MissionWrapper& each) { return each.mission->missionInfo; };
    owner.getCurrentAmount = [this, find](const std::string& id) { return StateOf(find(id)).CurrentAmount; };
    owner.setCurrentAmount = [this, find](const std::string& id, int amount) {
        StateOf(find(id)).CurrentAmount = std::min(amount, find(id).amountToReach);
    };
    owner.isCompleted = [](const MissionWrapper& each, int amount) { return amount >= each.mission->amountToReach; };
    owner.onMissionCompleted = [this](const MissionWrapper& each) {
        StateOf(*each.mission).IsCompleted = true;
        onMissionCompleted.Raise(each);
        CheckLevelCompletion();
    };
    missionTracker = std::make_unique<Tracker>(owner);
    for (const Mission& mission : CurrentMissions()) missionTracker->AddMission({&mission, level});
}

void MultiplierLevelManager::CheckLevelCompletion() {
    const std::vector<Mission>& missions = CurrentMissions();
    isReadyToLevelUp = !missions.empty() && std::all_of(missions.begin(), missions.end(),
                                                        [this](const Mission& each) { return StateOf(each).IsDone(); });
}

void MultiplierLevelManager::TriggerLevelIncrease() {
    if (!std::exchange(isReadyToLevelUp, false)) return;
    model.CurrentMultiplierLevel++;
    onMultiplierLevelIncreased.Raise(model.CurrentMultiplierLevel);
    CreateMissionTracker();
    CheckLevelCompletion();
}

// --- skipping

bool MultiplierLevelManager::TrySkipMissionWithGold(const Mission& mission) {
    MissionState& state = StateOf(mission);
    if (state.IsDone() || state.SkipType != MissionSkipType::Gold || mission.skipCost <= 0) return false;
    if (!GoldManager::Instance()->TrySpendValue(mission.skipCost)) return false;
    state.IsSkipped = state.HasInspected = true;
    CheckLevelCompletion();
    return true;
}
bool MultiplierLevelManager::SkipMissionWithAd(const Mission& mission) {
    MissionState& state = StateOf(mission);
    if (state.IsDone() || state.SkipType != MissionSkipType::Ad) return false;
    state.IsSkipped = state.HasInspected = true;
    CheckLevelCompletion();
    return true;
}

}  // namespace Zandrel
