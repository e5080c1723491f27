#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Counts down to a moment on the device's clock, which also runs while the game is paused.
class TimerDateTime : public Component {
public:
    Event<> onTimerExpired;
    Event<double> onTimerUpdated;  ///< seconds left, below 0 once the end has passed

    void StartTimer(double seconds);
    void StartTimer();
    void ResetTimer();
    void TimerExpired();
    double TimeLeft() const { return timeLeft; }

protected:
    void OnCreated() override { initialDuration = duration; }
    void OnFrame() override;

private:
    double duration = 10;
    float updateDelay = 1;
    EDITOR_FIELDS(TimerDateTime, Component, duration, updateDelay)

    double initialDuration = 10, timeLeft = 0;
    DateTime endTime;
    float updateTimer = 0;
    bool running = false;
};

}  // namespace Zandrel
