#include "game/foundation/online/NotificationManager.h"

#include <fmt/format.h>

#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

COMPONENT(NotificationManager);

using services::Notifications;

namespace {
constexpr double kSecondsPerDay = 86'400, kShortestNotice = 300;
constexpr float kLookForDue = 10;
}  // namespace

bool NotificationManager::HasPermission() {
    const std::optional<Permission>& permission = NotificationPermissionSettings;
    return permission && (*permission == Permission::Authorized || *permission == Permission::Provisional);
}

void NotificationManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    AppState::OnAppStateLoaded.Add(this, &NotificationManager::OnAppStateLoaded);
    Notifications::onReceived.Add(this, &NotificationManager::OnNotificationReceived);
    DataManager::onDeleteGamestate.Add(this, &NotificationManager::CancelAllNotifications);
    OnPermissionChange.Add(this, &NotificationManager::CancelAndRescheduleEngagementNotifications);
    Notifications::TakeBack();
    ShowReminders();
}

/// Also while the game is paused.
Routine NotificationManager::ShowReminders() {
    for (;;) {
        co_await RealSeconds(kLookForDue);
        Notifications::ShowDue();
    }
}

// --- permission

void NotificationManager::GetUserSettings(Callback<> read) {
    Notifications::ReadPermission(For(this, [read](Permission permission) {
        NotificationPermissionSettings = permission;
        CLogger::Log(fmt::format("[NotificationManager]: Get User Settings Result: {}", static_cast<int>(permission)));
        read();
    }));
}

void NotificationManager::OnAppStateLoaded() {
    // The player is asked where the menus say what for.
    GetUserSettings(For(this, [this] {
        RemoveAllDeliveredNotifications();  // what they called him for, he sees now
        OnPermissionChange.Raise(HasPermission());
    }));
}

void NotificationManager::RequestPermission(bool openSettingsIfDenied, Callback<bool> answered) {
    if (!NotificationPermissionSettings->has_value()) return;
    if (**NotificationPermissionSettings == Permission::NotDetermined) {
        Notifications::RequestPermission(For(this, [answered](Permission permission) {
            NotificationPermissionSettings = permission;
            CLogger::Log(fmt::format("[NotificationManager]: Request finished successfully! Status: {}",
                                     static_cast<int>(permission)));
            answered(HasPermission());
            OnPermissionChange.Raise(HasPermission());
        }));
    } else if (**NotificationPermissionSettings == Permission::Denied && openSettingsIfDenied) {
        Notifications::OpenSettings();
        ExtensionMethods::CallAfterDelay(
            this,
            [this, answered] {
                GetUserSettings(For(this, [answered] {
                    OnPermissionChange.Raise(HasPermission());
                    answered(HasPermission());
                    OnPermissionChange.Raise(HasPermission());
                }));
            },
            1);
    }
}

// --- reminders

void NotificationManager::ScheduleNotification(const std::string& id, const std::string& title,
                                               const std::string& subtitle, double seconds,
                                               std::optional<Notifications::Weekly> weekly) {
    if (HasPermission()) Notifications::Schedule({id, title, subtitle, seconds, weekly});
}

void NotificationManager::ScheduleOfferNotification(DateTime offerEnd, double secondsBefore, const std::string& id,
                                                    const std::string& title, const std::string& subtitle) {
    DateTime now = DateTime::Now(), time = offerEnd.AddSeconds(-secondsBefore);
    double seconds = (time > now ? time : offerEnd).SecondsSince(now);
    if (seconds > kShortestNotice) ScheduleNotification(id, title, subtitle, seconds);
}

/// Also without permission: it may be given again before the reminder is due.
void NotificationManager::CancelNotification(const std::string& id) { Notifications::Cancel(id); }
void NotificationManager::CancelNotifications(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) CancelNotification(id);
}
void NotificationManager::CancelAllNotifications() { Notifications::CancelAll(); }
void NotificationManager::RemoveAllDeliveredNotifications() {
    if (HasPermission()) Notifications::ClearDelivered();
}

void NotificationManager::CancelAndRescheduleEngagementNotifications(bool) {
    if (!HasPermission() || notificationData.empty()) return;
    for (const EngagementNotificationData& each : engagementNotifications) {
        const NotificationData& words = Random::Of(notificationData);
        CancelNotification(each.notificationId);
        ScheduleNotification(each.notificationId, words.notificationTitleL.Value(), words.notificationSubtitleL.Value(),
                             each.days * kSecondsPerDay);
    }
}

}  // namespace Zandrel
