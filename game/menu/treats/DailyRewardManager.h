#pragma once

#include "game/Zandrel.h"
#include "game/foundation/popups/UIPopup.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

class NotificationPopup;

/// A calendar of treats: each day opens some hours after the last one was taken, by the trusted date. A day that is
/// missed waits.
class DailyRewardManager : public Singleton<DailyRewardManager> {
public:
    static inline StaticEvent<> OnDailyRewardClaimed;

    bool HasClaimableReward() const;
    bool IsClaimable(int day) const { return HasClaimableReward() && day == lastClaimedDay + 1; }
    bool IsClaimed(int day) const { return day <= lastClaimedDay; }
    int NextDay() const { return lastClaimedDay + 1; }
    bool RewardTodayClaimed() const { return rewardTodayClaimed; }
    bool AllRewardsCollected() const { return lastClaimedDay >= maxDays; }
    double SecondsUntilNextReward() const;
    Ref<Sound> ClaimableSound() const { return claimableSound; }

    /// Watched for the day that is open. They stay until it is claimed.
    static int AdCounter();
    /// Counts only while this day is open; also when the player has left the menu.
    static void IncreaseAdCounter(int day);
    /// In this run the player has seen that there is one.
    static inline PerRun<bool> WasPopupOpened = false;
    /// With the popup that shows what it brought.
    void RewardClaimed(int day, Ref<class UIPopup> popup);

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void CheckReward();
    Ref<Sound> claimableSound;
    int hoursUntilNextReward = 20, maxDays = 0;
    Ref<NotificationPopup> notificationPopup;
    Ref<class UIPopup> popup;
    bool preventPopup = false;
    EDITOR_FIELDS(DailyRewardManager, Singleton<DailyRewardManager>, claimableSound, hoursUntilNextReward, maxDays,
                  notificationPopup, popup, preventPopup)
    bool rewardTodayClaimed = false;
    int lastClaimedDay = -1;
    DateTime lastClaimedDate;
};

}  // namespace Zandrel
