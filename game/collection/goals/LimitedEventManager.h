#pragma once

#include "game/collection/LimitedEventData.h"
#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Runs the events of the year: their missions, what their stall has left, and the coins, which are gone with the
/// event.
class LimitedEventManager : public SingletonDDOL<LimitedEventManager>, public IPreloadable {
public:
    using EventMission = LimitedEventData::EventMission;
    using EventShopItem = LimitedEventData::EventShopItem;
    static inline StaticEvent<const EventMission&> onMissionStateChanged;

    /// Runs by the trusted date, until the next start at least.
    Ref<LimitedEventData> ActiveEvent() const { return activeEvent; }
    /// That one, or one that comes within a week.
    Ref<LimitedEventData> EventToShow() const;
    bool IsPreview() const { return !activeEvent && EventToShow(); }
    /// Without a trusted date, only to be looked at.
    Ref<LimitedEventData> GetOfflineActiveEvent() const;

    // --- missions
    std::vector<const EventMission*> GetCombinedMissions(Ref<LimitedEventData> event) const;
    struct MissionState {
        int CurrentAmount = 0, CurrentTierIndex = 0;
        bool IsCompleted = false;       ///< the reward of this step waits
        bool IsFullyCompleted = false;  ///< all are claimed
        RECORD_FIELDS(MissionState, CurrentAmount, CurrentTierIndex, IsCompleted, IsFullyCompleted)
    };
    MissionState& StateOf(const EventMission& mission) {
        return model.MissionStates["Mission_" + mission.MissionId() + "_" + model.EventId];
    }
    const MissionTier& CurrentTier(const EventMission& mission);
    /// Goes on to the next step. Who calls it pays for this one.
    void ClaimMissionReward(const EventMission& mission);
    void CompleteMissionByAdWatch(const EventMission& mission);
    int NumberOfClaimableMissions();

    // --- the stall
    int GetShopItemQuantity(const EventShopItem& item) const;
    void SetShopItemQuantity(const EventShopItem& item, int quantity);
    Ref<UIPopup> RewardPopup() const { return eventCurrencyRewardPopup; }
    void Track(const std::string& what, const std::string& parameter, const std::string& value) const;

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.LimitedEventManager"; }

protected:
    void OnCreated() override;

private:
    struct ShopItemState {
        int QuantityLeft = 0;
        RECORD_FIELDS(ShopItemState, QuantityLeft)
    };
    struct LimitedEventModel {
        std::map<std::string, MissionState> MissionStates;
        std::map<std::string, ShopItemState> ShopItemStates;
        std::string EventId;
        bool IsActiveNow = false;
        int PlayerLevelWhenEventStarted = -1;
        RECORD_FIELDS(LimitedEventModel, MissionStates, ShopItemStates, EventId, IsActiveNow,
                      PlayerLevelWhenEventStarted)
    };
    Routine Load();
    void Save();
    void TryStartEvent();
    void StartEvent();
    void EndEvent();
    void CreateMissionTracker();
    const EventMission* MissionOfTier(const std::string& missionId) const;
    std::string GetShopItemKey(const EventShopItem& item) const {
        return "ItemName_" + item.itemId + "_" + model.EventId;
    }

    std::vector<Ref<LimitedEventData>> allLimitedEvents;
    int eventPreviewableDaysBeforeStart = 7;
    Ref<UIPopup> eventCurrencyRewardPopup;
    EDITOR_FIELDS(LimitedEventManager, SingletonDDOL<LimitedEventManager>, allLimitedEvents,
                  eventPreviewableDaysBeforeStart, eventCurrencyRewardPopup)
    LimitedEventModel model;
    Ref<LimitedEventData> activeEvent;
    std::unique_ptr<MissionTracker<const EventMission*>> missionTracker;
    bool taskFinished = false;
};

}  // namespace Zandrel
