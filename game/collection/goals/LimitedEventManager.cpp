#include "game/collection/goals/LimitedEventManager.h"

#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(LimitedEventManager);

namespace {
/// To show something also without a trusted date.
DateTime Now() { return ValidatedDateProvider::DateOrFallbackDate().value_or(DateTime::Now()); }
void TakeCoins() { EventCurrencyManager::Instance()->TrySpendValue(EventCurrencyManager::Instance()->Value()); }
}  // namespace

// --- the record

void LimitedEventManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    DataManager::onBeforeSavingSavefile.Add(this, &LimitedEventManager::Save);
}

Routine LimitedEventManager::Load() {
    co_await Until([] {
        return AppState::SavefileSynchronizedAndInitialized && ValidatedDateProvider::Initialized &&
               PlayerLevelManager::IsInitialized;
    });
    model = Records::Load<LimitedEventModel>(DataManagerKeys::LIMITED_EVENT_SYSTEM);
    KeepUpToDate(this, &LimitedEventManager::TryStartEvent);
    taskFinished = true;
}
void LimitedEventManager::Save() {
    if (taskFinished) Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
}

// --- which event it is

Ref<LimitedEventData> LimitedEventManager::EventToShow() const {
    DateTime now = Now();
    if (activeEvent && activeEvent->EndDateTime > now) return activeEvent;
    for (Ref<LimitedEventData> event : allLimitedEvents) {
        if (!event->IsActiveAtDate(now.Date()) &&
            event->NextStart(now).AddDays(-eventPreviewableDaysBeforeStart) <= now.Date())
            return event;
    }
    return {};
}

Ref<LimitedEventData> LimitedEventManager::GetOfflineActiveEvent() const {
    for (Ref<LimitedEventData> event : allLimitedEvents) {
        if (model.IsActiveNow ? event->Id() == model.EventId : event->IsActiveAtDate(Now().Date())) return event;
    }
    return {};
}

/// Whenever a date arrives or an event begins. One that has begun lasts until the next start of the program; without a
/// trusted date it is neither ended nor played.
void LimitedEventManager::TryStartEvent() {
    if (activeEvent || !ValidatedDateProvider::HasDate()) return;
    auto active = std::find_if(allLimitedEvents.begin(), allLimitedEvents.end(),
                               [](auto& event) { return event->IsActiveNow(); });
    activeEvent = active == allLimitedEvents.end() ? nullptr : *active;
    if (model.IsActiveNow && (!activeEvent || activeEvent->Id() != model.EventId)) EndEvent();
    if (!activeEvent) return;
    if (!model.IsActiveNow) StartEvent();
    for (const EventMission* mission : GetCombinedMissions(activeEvent)) {  // their targets may have changed since
        MissionState& state = StateOf(*mission);
        if (!state.IsFullyCompleted) state.IsCompleted = state.CurrentAmount >= CurrentTier(*mission).targetAmount;
    }
    CreateMissionTracker();
}

void LimitedEventManager::StartEvent() {
    TakeCoins();
    model = {};
    model.EventId = activeEvent->Id();
    model.IsActiveNow = true;
    model.PlayerLevelWhenEventStarted = PlayerLevelManager::Instance()->CurrentLevel();
    for (const EventShopItem& item : activeEvent->ShopItems()) {
        model.ShopItemStates[GetShopItemKey(item)].QuantityLeft =
            activeEvent->OwnsExclusive(item.rewardType) ? 0 : item.purchaseLimit;
    }
    Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
}

void LimitedEventManager::EndEvent() {
    missionTracker.reset();
    model = {};
    TakeCoins();
    Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
}

// --- missions

/// A level-up during the event doesn't change them.
std::vector<const LimitedEventData::EventMission*> LimitedEventManager::GetCombinedMissions(
    Ref<LimitedEventData> event) const {
    std::vector<const EventMission*> missions;
    if (!event) return missions;
    auto add = [&missions](const std::vector<EventMission>& more) {
        for (const EventMission& mission : more) {
            if (!mission.tiers.empty()) missions.push_back(&mission);
        }
    };
    add(event->GlobalMissions());
    int level = model.PlayerLevelWhenEventStarted >= 0 ? model.PlayerLevelWhenEventStarted
                                                       : PlayerLevelManager::Instance()->CurrentLevel();
    const LimitedEventData::LevelGatedMissionSet* chosen =
        event->LevelGatedMissions().empty() ? nullptr : &event->LevelGatedMissions().front();
    for (const auto& set : event->LevelGatedMissions()) {
        if (set.requiredPlayerLevel <= level && set.requiredPlayerLevel >= chosen->requiredPlayerLevel) chosen = &set;
    }
    if (chosen) add(chosen->missions);
    return missions;
}

const MissionTier& LimitedEventManager::CurrentTier(const EventMission& mission) {
    return mission
        .tiers[std::min(static_cast<size_t>(std::max(0, StateOf(mission).CurrentTierIndex)), mission.tiers.size() - 1)];
}

const LimitedEventData::EventMission* LimitedEventManager::MissionOfTier(const std::string& missionId) const {
    for (const EventMission* mission : GetCombinedMissions(activeEvent)) {
        for (const MissionTier& tier : mission->tiers) {
            if (tier.missionInfo->Id() == missionId) return mission;
        }
    }
    return nullptr;
}

void LimitedEventManager::CreateMissionTracker() {
    using Tracker = MissionTracker<const EventMission*>;
    Tracker::Owner owner;
    owner.getMissionInfo = [this](const EventMission* each) { return CurrentTier(*each).missionInfo; };
    owner.getCurrentAmount = [this](const std::string& id) { return StateOf(*MissionOfTier(id)).CurrentAmount; };
    owner.setCurrentAmount = [this](const std::string& id, int amount) {
        const EventMission& mission = *MissionOfTier(id);
        StateOf(mission).CurrentAmount = std::min(amount, CurrentTier(mission).targetAmount);
    };
    owner.isCompleted = [this](const EventMission* each, int amount) {
        return amount >= CurrentTier(*each).targetAmount;
    };
    owner.onMissionCompleted = [this](const EventMission* each) {
        if (StateOf(*each).IsFullyCompleted) return;
        StateOf(*each).IsCompleted = true;
        onMissionStateChanged.Raise(*each);
        Track("missions", "mission_id", each->MissionId());
    };
    missionTracker = std::make_unique<Tracker>(owner);
    for (const EventMission* mission : GetCombinedMissions(activeEvent)) missionTracker->AddMission(mission);
}

void LimitedEventManager::ClaimMissionReward(const EventMission& mission) {
    MissionState& state = StateOf(mission);
    if (!std::exchange(state.IsCompleted, false)) return;
    if (static_cast<size_t>(state.CurrentTierIndex) + 1 >= mission.tiers.size()) {
        state.IsFullyCompleted = true;
    } else {
        state.CurrentTierIndex++;
        state.CurrentAmount = 0;
        CreateMissionTracker();
    }
    Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
    onMissionStateChanged.Raise(mission);
}

void LimitedEventManager::CompleteMissionByAdWatch(const EventMission& mission) {
    MissionState& state = StateOf(mission);
    if (state.IsCompleted || state.IsFullyCompleted) return;
    state.CurrentAmount++;
    state.IsCompleted = state.CurrentAmount >= CurrentTier(mission).targetAmount;
    Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
    onMissionStateChanged.Raise(mission);
    if (state.IsCompleted) Track("missions", "mission_id", mission.MissionId());
}

int LimitedEventManager::NumberOfClaimableMissions() {
    std::vector<const EventMission*> missions = GetCombinedMissions(activeEvent);
    return static_cast<int>(std::count_if(missions.begin(), missions.end(),
                                          [this](const EventMission* each) { return StateOf(*each).IsCompleted; }));
}

// --- the stall

int LimitedEventManager::GetShopItemQuantity(const EventShopItem& item) const {
    auto found = model.ShopItemStates.find(GetShopItemKey(item));
    return found == model.ShopItemStates.end() ? item.purchaseLimit : found->second.QuantityLeft;
}
void LimitedEventManager::SetShopItemQuantity(const EventShopItem& item, int quantity) {
    model.ShopItemStates[GetShopItemKey(item)].QuantityLeft = quantity;
    Records::Save(model, DataManagerKeys::LIMITED_EVENT_SYSTEM);
}

void LimitedEventManager::Track(const std::string& what, const std::string& parameter, const std::string& value) const {
    constexpr size_t kLongest = 40;
    if (!activeEvent || activeEvent->AnalyticsTrackingName().empty()) return;
    std::string name = "event_" + activeEvent->AnalyticsTrackingName() + "_" + what;
    if (name.size() > kLongest) return CLogger::LogError("The event name " + name + " is longer than 40 characters");
    Analytics::LogCustomEvent(name, {{parameter, value}});
}

}  // namespace Zandrel
