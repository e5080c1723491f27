#include "game/menu/treats/DailyRewardManager.h"

#include "game/foundation/DataManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/online/Period.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/shop/AskingPopups.h"
#include "game/round/Statistics.h"

namespace Zandrel {

COMPONENT(DailyRewardManager);

using Keys = DataManagerKeys;

void DailyRewardManager::OnCreated() {
    Singleton::OnCreated();
    KeepUpToDate(this, &DailyRewardManager::CheckReward);
}

/// Who has played a few rounds is shown his treat as soon as he comes home.
void DailyRewardManager::OnStarted() {
    constexpr int kFirstRounds = 2;
    bool knowsTheGame = Statistics::TotalClassicGamesPlayed() > kFirstRounds;
    auto isWanted = [] { return Instance()->HasClaimableReward() && !WasPopupOpened; };
    if (!preventPopup && isWanted() && knowsTheGame) MenuPopupQueue::Add({popup, {}, "daily", isWanted}, {});
}

/// Opens the next day if its time has come.
void DailyRewardManager::CheckReward() {
    std::optional<DateTime> now = ValidatedDateProvider::Date();
    if (!now) return;
    rewardTodayClaimed = DataManager::LoadBool(Keys::DAILY_REWARD_CLAIMED);
    lastClaimedDay = DataManager::LoadInt(Keys::DAILY_REWARD_LAST_CLAIMED_DAY, -1);
    lastClaimedDate = DataManager::LoadDateTime(Keys::DAILY_REWARD_LAST_CLAIM_DATE, *now);
    if (AllRewardsCollected() || SecondsUntilNextReward() > 0) return;
    rewardTodayClaimed = false;
    DataManager::Save(false, Keys::DAILY_REWARD_CLAIMED);
}

bool DailyRewardManager::HasClaimableReward() const {
    return ValidatedDateProvider::HasDate() && !AllRewardsCollected() && !rewardTodayClaimed;
}
double DailyRewardManager::SecondsUntilNextReward() const {
    double period = testMode ? testRewardSecondsInterval : hoursUntilNextReward * 3600.0;
    return SecondsUntilDue(period + lastClaimedDate.SecondsSince(*ValidatedDateProvider::DateOrFallbackDate()), period);
}

int DailyRewardManager::AdCounter() { return DataManager::LoadInt(Keys::DAILY_REWARD_AD_COUNTER); }
void DailyRewardManager::IncreaseAdCounter(int day) {
    bool isNext = DataManager::LoadInt(Keys::DAILY_REWARD_LAST_CLAIMED_DAY, -1) == day - 1;
    if (!isNext || DataManager::LoadBool(Keys::DAILY_REWARD_CLAIMED)) return;
    DataManager::Save(AdCounter() + 1, Keys::DAILY_REWARD_AD_COUNTER);
}

void DailyRewardManager::RewardClaimed(int day, Ref<UIPopup> popup) {
    rewardTodayClaimed = true;
    lastClaimedDay = day;
    lastClaimedDate = *ValidatedDateProvider::DateOrFallbackDate();
    DataManager::Save(true, Keys::DAILY_REWARD_CLAIMED);
    DataManager::Save(lastClaimedDate, Keys::DAILY_REWARD_LAST_CLAIM_DATE);
    DataManager::Save(lastClaimedDay, Keys::DAILY_REWARD_LAST_CLAIMED_DAY);
    DataManager::Save(0, Keys::DAILY_REWARD_AD_COUNTER);
    bool mayAsk =
        !NotificationManager::HasPermission() && !DataManager::LoadBool(Keys::NOTIFICATION_PERMISSION_REQUESTED);
    if (mayAsk && popup && notificationPopup) {
        popup->onPopupDestroyed.Add(For(this, [this] {
            DisplayManager::Instance()
                ->CreatePopup(notificationPopup)
                ->SetPopupSource(NotificationPopup::PopupSource::DailyReward);
            DataManager::Save(true, Keys::NOTIFICATION_PERMISSION_REQUESTED);
        }));
    }
    OnDailyRewardClaimed.Raise();
    DataManager::SaveSavefile();
}

void DailyRewardManager::Reset() {
    DataManager::Save(-1, Keys::DAILY_REWARD_LAST_CLAIMED_DAY);
    if (std::optional<DateTime> now = ValidatedDateProvider::Date())
        DataManager::Save(*now, Keys::DAILY_REWARD_LAST_CLAIM_DATE);
    DataManager::Save(false, Keys::DAILY_REWARD_CLAIMED);
    DataManager::Save(0, Keys::DAILY_REWARD_AD_COUNTER);
}

// --- for buttons

void DailyRewardManager::ShowPopup() { DisplayManager::Instance()->CreatePopup(popup); }
void DailyRewardManager::ShowErrorPopup() {
    DisplayManager::Instance()->CreateTextPopup(errorTextL, true)->SetErrorPanel();
}
void DailyRewardManager::ShowAlreadyClaimedPopup() {
    DisplayManager::Instance()->CreateTextPopup(alreadyClaimedL, true);
}
void DailyRewardManager::Reconnect() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, false); }

// --- reminders

/// Reminds of the next day.
class DailyRewardNotifications : public Component {
protected:
    void OnStarted() override {
        DailyRewardManager::OnDailyRewardClaimed.Add(this, &DailyRewardNotifications::Reschedule);
        NotificationManager::OnPermissionChange.Add(For(this, [this](bool) { Reschedule(); }));
    }

private:
    struct RewardNotificationReminderData {
        std::string notificationId;
        int hoursAfterRewardClaimable = 0;
        LocalizedString notificationTitleL, notificationSubtitleL;
        RECORD_FIELDS(RewardNotificationReminderData, notificationId, hoursAfterRewardClaimable, notificationTitleL,
                      notificationSubtitleL)
    };
    void Reschedule() {
        Ref<DailyRewardManager> days = DailyRewardManager::Instance();
        if (days->AllRewardsCollected()) {
            for (const RewardNotificationReminderData& each : reminder)
                NotificationManager::Instance()->CancelNotification(each.notificationId);
            return;
        }
        if (!NotificationManager::HasPermission() || !ValidatedDateProvider::HasDate() || days->HasClaimableReward())
            return;
        for (const RewardNotificationReminderData& each : reminder) {
            NotificationManager::Instance()->ScheduleNotification(
                each.notificationId, each.notificationTitleL.Value(), each.notificationSubtitleL.Value(),
                days->SecondsUntilNextReward() + each.hoursAfterRewardClaimable * 3600.0);
        }
    }
    std::vector<RewardNotificationReminderData> reminder;
    EDITOR_FIELDS(DailyRewardNotifications, Component, reminder)
};
COMPONENT(DailyRewardNotifications);

}  // namespace Zandrel
