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
    /// For tests: what costs advertisements is free.
    bool PreventAds() const { return testMode && preventAds; }

    /// Watched for the day that is open. They stay until it is claimed.
    static int AdCounter();
    /// Counts only while this day is open; also when the player has left the menu.
    static void IncreaseAdCounter(int day);
    /// In this run the player has seen that there is one.
    static inline PerRun<bool> WasPopupOpened = false;
    /// With the popup that shows what it brought.
    void RewardClaimed(int day, Ref<class UIPopup> popup);
    /// The first day again.
    void Reset();

    // --- for buttons of the menu
    void ShowPopup();
    void ShowErrorPopup();
    void ShowAlreadyClaimedPopup();
    void Reconnect();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void CheckReward();
    Ref<Sound> claimableSound;
    int hoursUntilNextReward = 20, maxDays = 0;
    LocalizedString errorTextL, alreadyClaimedL;
    Ref<NotificationPopup> notificationPopup;
    Ref<class UIPopup> popup;
    bool preventPopup = false;
    bool testMode = false;               // days come after seconds, not hours
    int testRewardSecondsInterval = 10;  // these
    bool preventAds = false;             // in this mode
    EDITOR_FIELDS(DailyRewardManager, Singleton<DailyRewardManager>, claimableSound, hoursUntilNextReward, maxDays,
                  errorTextL, alreadyClaimedL, notificationPopup, popup, preventPopup, testMode,
                  testRewardSecondsInterval, preventAds)
    OPERATIONS(Reset, ShowPopup, ShowErrorPopup, ShowAlreadyClaimedPopup, Reconnect)
    bool rewardTodayClaimed = false;
    int lastClaimedDay = -1;
    DateTime lastClaimedDate;
};

}  // namespace Zandrel
