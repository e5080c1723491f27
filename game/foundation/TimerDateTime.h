#pragma once

#include "engine/Label.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Counts down to a moment on the device's clock, which also runs while the game is paused.
class TimerDateTime : public Component {
public:
    Event<> onTimerExpired;
    Event<double> onTimerUpdated;  ///< seconds left, below 0 once the end has passed

    /// The label tells what is left from now on, as "26:03:04".
    void ShowOn(Ref<Label> label);
    /// What has no end is over: it expires at once.
    void CountTo(std::optional<DateTime> end);
    void StartTimer(double seconds);
    void StartTimer();
    /// Another end for one that runs.
    void UpdateEndTime(DateTime end);
    void ResetTimer();
    void TimerExpired();
    double TimeLeft() const { return timeLeft; }
    bool TimerRunning() const { return running; }

protected:
    void OnCreated() override { initialDuration = duration; }
    void OnFrame() override;
    /// Empty if the clock is lost: then it stops silently.
    virtual std::optional<DateTime> CurrentTime() const { return DateTime::Now(); }
    void UpdateNextFrame() { updateTimer = updateDelay; }

private:
    void WriteLabels();

    double duration = 10;
    float updateDelay = 1;
    EDITOR_FIELDS(TimerDateTime, Component, duration, updateDelay)

    double initialDuration = 10, timeLeft = 0;
    DateTime endTime;
    std::vector<Ref<Label>> labels;
    float updateTimer = 0;
    bool running = false;
};

}  // namespace Zandrel
