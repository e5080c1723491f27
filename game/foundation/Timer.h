#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// "26:03:04", with as many hours as there are.
std::string FormatTimeLeft(double seconds);

/// Counts seconds of game time down.
class Timer : public Component {
public:
    Event<> onTimerExpired;
    Event<const std::string&> onTimerUpdated;  ///< "01:05", rounded up to the next second

    void StartTimer(float seconds);
    void StartTimer() { running = true; }  ///< or goes on
    void PauseTimer() { running = false; }
    void ResetTimer();
    /// Ends it now, as if the time were up.
    void TimerExpired();
    void AddTime(float seconds);
    void SetDuration(float seconds) { duration = seconds; }
    float Duration() const { return duration; }
    bool IsTimerRunning() const { return running; }

protected:
    void OnCreated() override { initialDuration = duration; }
    void OnFrame() override;

private:
    void RaiseUpdated() const;

    float duration = 10;
    EDITOR_FIELDS(Timer, Component, duration)

    float initialDuration = 10;
    bool running = false;
};

}  // namespace Zandrel
