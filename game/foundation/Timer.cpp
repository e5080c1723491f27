#include "game/foundation/Timer.h"

#include <fmt/format.h>

namespace Zandrel {

COMPONENT(Timer);

std::string FormatTimeLeft(double seconds) {
    int64_t left = static_cast<int64_t>(std::max(0.0, seconds));
    return fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}

void Timer::StartTimer(float seconds) {
    duration = seconds;
    running = true;
}

void Timer::ResetTimer() {
    running = false;
    duration = initialDuration;
}

void Timer::TimerExpired() {
    ResetTimer();
    onTimerExpired.Raise();
}

void Timer::AddTime(float seconds) {
    duration += seconds;
    RaiseUpdated();
}

void Timer::RaiseUpdated() const {
    if (!onTimerUpdated.HasListeners()) return;
    int shown = static_cast<int>(std::floor(std::max(0.0f, duration) + 1));
    onTimerUpdated.Raise(fmt::format("{:02}:{:02}", shown / 60, shown % 60));
}

void Timer::OnFrame() {
    if (!running || duration <= 0) return;
    duration -= Clock::Delta();
    RaiseUpdated();
    if (duration <= 0) TimerExpired();
}

}  // namespace Zandrel
