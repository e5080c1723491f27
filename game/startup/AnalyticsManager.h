#pragma once

#include <variant>

#include "game/Zandrel.h"

namespace Zandrel {

/// A value that goes with an event.
struct AnalyticsParameter {
    std::string name;
    std::variant<std::string, int64_t, double> value;
};

/// The game's one entry for analytics events. They reach the back end unless it isn't available.
class AnalyticsManager : public Component {
public:
    static void LogCustomEvent(const std::string& name, std::vector<AnalyticsParameter> parameters);
    static void LogEvent(const std::string& name) { LogCustomEvent(name, {}); }

    /// Raised once when the back end is there. Who must not lose an early event asks IsInitialized first.
    static inline StaticEvent<> OnInitialized;
    static inline PerRun<bool> IsInitialized = false;

    /// At most 100 characters; "unknown" for an empty text.
    static std::string LimitParameterValue(const std::string& text);
    /// Without blanks, and with _ for . and -
    static std::string ConvertToTrackingString(std::string text);

private:
    EDITOR_FIELDS(AnalyticsManager, Component)
};

}  // namespace Zandrel
