#pragma once

#include "game/foundation/Analytics.h"

namespace Zandrel {

/// Settles when analytics events may go out, and tells by itself how rounds went, and which levels are reached.
class AnalyticsManager : public Component, public Analytics {
public:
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
    void LogMultiplierLevel(int level);

    bool blockAnalytics = false;
    EDITOR_FIELDS(AnalyticsManager, Component, blockAnalytics)
    bool isCollectionEnabled = false;
    std::vector<WeaponLoadFailure> pendingWeaponLoadFailures;
};

}  // namespace Zandrel
