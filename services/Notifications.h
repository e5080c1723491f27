#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace services {

/// Reminders that the machine shows later, also when the game doesn't run. They are kept between runs; here they are
/// shown by the desktop while the game runs.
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
    static void ClearDelivered() {}
    static std::vector<std::string> Scheduled();
    static inline engine::StaticEvent<> onReceived;

    // --- for the frame loop
    static void ShowDue();
};

}  // namespace services
