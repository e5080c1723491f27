#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Counts down to a moment on the trusted date, or on the device's clock. It stops silently when the date is lost.
class TimerDynamicValidatedDateTime : public Component {
public:
    Event<> onTimerExpired;
    Event<double> onTimerUpdated;  ///< seconds left, below 0 once the end has passed

    void StartTimer(double seconds, bool useTrustedDate);
    void UpdateEndTime(DateTime end);
    void ResetTimer();
    void TimerExpired();
    double TimeLeft() const { return timeLeft; }
    bool TimerRunning() const { return running; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnDateTimeValidated();
    std::optional<DateTime> CurrentTime() const;

    float updateDelay = 1;
    EDITOR_FIELDS(TimerDynamicValidatedDateTime, Component, updateDelay)

    DateTime endTime;
    double timeLeft = 0;
    float updateTimer = 0;
    bool running = false, useValidatedDateTime = false;
};

}  // namespace Zandrel
