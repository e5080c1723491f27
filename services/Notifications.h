#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace services {

/// Reminders that the machine shows later, also when the game doesn't run: until it is closed the game looks for what
/// is due, then timers of the desktop do, where it has any.
class Notifications {
public:
    enum class Permission { NotDetermined, Denied, Authorized, Provisional };
    struct Weekly {
        int weekday = 0, hour = 0;  ///< weekday 0 is Sunday
    };
    struct Notification {
        std::string id, title, text;
        double seconds = 0;            ///< from now
        std::optional<Weekly> weekly;  ///< instead of those, every week
    };

    static void ReadPermission(engine::Callback<Permission> read);
    /// Asks the player.
    static void RequestPermission(engine::Callback<Permission> answered);
    static void OpenSettings();

    /// One with the same id is replaced.
    static void Schedule(const Notification& notification);
    static void Cancel(const std::string& id);
    static void CancelAll();
    /// Takes those back that the desktop still shows or lists.
    static void ClearDelivered();
    static std::vector<std::string> Scheduled();
    /// Just before one is shown while the game runs.
    static inline engine::StaticEvent<> onReceived;

    // --- while the game runs
    static void ShowDue();
    /// When it ends: the desktop shows them from now on.
    static void HandOver();
    /// When it starts: the desktop leaves them to the game. Those whose time has passed are over.
    static void TakeBack();
};

}  // namespace services
