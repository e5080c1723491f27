#pragma once

#include "game/Zandrel.h"
#include "services/Backend.h"

namespace Zandrel {

/// A value that goes with an event.
using AnalyticsParameter = services::Backend::Parameter;

/// The game's one entry for analytics events. They reach the back end unless it isn't available.
class Analytics {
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

protected:
    static inline PerRun<bool> isBlocked = false;
};

}  // namespace Zandrel
