#pragma once

#include "game/Zandrel.h"
#include "services/Backend.h"

namespace Zandrel {

/// A value that goes with an event.
using AnalyticsParameter = services::Backend::Parameter;

/// The game's one entry for analytics events. They reach the back end unless it isn't available. It also tells by itself
/// how rounds went, and which levels are reached.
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
    /// Which summary a round belongs to, by the number of rounds so far.
    static std::string GetGameEndEventSuffix(int gamesPlayed);

protected:
    void OnCreated() override;

private:
    struct WeaponLoadFailure {
        std::string weapon, reason;
        bool willRetry;
    };
    void Initialize(int status);
    void TryEnableCollection();
    void LogWeaponLoadFailedEvent(const std::string& weapon, const std::string& reason, bool willRetry);
    static void Send(const WeaponLoadFailure& failure);
    void OnGameEnd();
    void LogPlayerLevelUpEvent();
    void LogSpecialLevelUpEvent();

    bool blockAnalytics = false;
    EDITOR_FIELDS(AnalyticsManager, Component, blockAnalytics)
    static inline PerRun<bool> isBlocked = false;
    bool isCollectionEnabled = false;
    std::vector<WeaponLoadFailure> pendingWeaponLoadFailures;
};

}  // namespace Zandrel
