#pragma once

#include "game/Zandrel.h"
#include "services/Notifications.h"

namespace Zandrel {

/// The game's one door to the reminders of the machine. Without the player's permission none comes.
class NotificationManager : public SingletonDDOL<NotificationManager> {
public:
    using Permission = services::Notifications::Permission;
    /// As last read; empty before the first time.
    static inline PerRun<std::optional<Permission>> NotificationPermissionSettings;
    static bool HasPermission();
    /// Whether there is permission, after each reading and each request.
    static inline StaticEvent<bool> OnPermissionChange;
    int ShowNotificationButtonAtLevel() const { return showNotificationButtonAtLevel; }

    void RequestPermission(bool openSettingsIfDenied, Callback<bool> answered);
    void ScheduleNotification(const std::string& id, const std::string& title, const std::string& subtitle,
                              double seconds, std::optional<services::Notifications::Weekly> weekly = {});
    /// Before an offer ends, or at its end if that is too late; not at all for the last minutes.
    void ScheduleOfferNotification(DateTime offerEnd, double secondsBefore, const std::string& id,
                                   const std::string& title, const std::string& subtitle);
    void CancelNotification(const std::string& id);
    void CancelNotifications(const std::vector<std::string>& ids);
    void CancelAllNotifications();
    void RemoveAllDeliveredNotifications();

protected:
    void OnCreated() override;
    /// Whoever comes back needn't be called back for some days, as after a start.
    void OnAppPaused(bool pause) override {
        if (!pause) CancelAndRescheduleEngagementNotifications(true);
    }
    void OnAppQuitting() override { services::Notifications::HandOver(); }

private:
    struct NotificationData {
        LocalizedString notificationTitleL, notificationSubtitleL;
        RECORD_FIELDS(NotificationData, notificationTitleL, notificationSubtitleL)
    };
    struct EngagementNotificationData {
        std::string notificationId;
        int days = 0;
        RECORD_FIELDS(EngagementNotificationData, notificationId, days)
    };
    Routine ShowReminders();
    void GetUserSettings(Callback<> read);
    void OnAppStateLoaded();
    void OnNotificationReceived() { RemoveAllDeliveredNotifications(); }
    void CancelAndRescheduleEngagementNotifications(bool);

    int showNotificationButtonAtLevel = 0;
    std::vector<NotificationData> notificationData;
    std::vector<EngagementNotificationData> engagementNotifications;
    EDITOR_FIELDS(NotificationManager, SingletonDDOL<NotificationManager>, showNotificationButtonAtLevel,
                  notificationData, engagementNotifications)
};

}  // namespace Zandrel
