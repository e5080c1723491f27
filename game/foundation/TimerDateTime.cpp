#include "game/foundation/TimerDateTime.h"

namespace Zandrel {

COMPONENT(TimerDateTime);

void TimerDateTime::StartTimer(double seconds) {
    duration = seconds;
    StartTimer();
}

void TimerDateTime::StartTimer() {
    endTime = DateTime::Now().AddSeconds(duration);
    timeLeft = duration;
    running = true;
}

void TimerDateTime::ResetTimer() {
    updateTimer = 0;
    running = false;
    duration = initialDuration;
}

void TimerDateTime::TimerExpired() {
    ResetTimer();
    onTimerExpired.Raise();
}

void TimerDateTime::OnFrame() {
    if (!running) return;
    updateTimer += Clock::Delta();
    if (updateTimer <= updateDelay) return;
    updateTimer = 0;
    timeLeft = endTime.SecondsSince(DateTime::Now());
    onTimerUpdated.Raise(timeLeft);
    if (timeLeft <= 0) TimerExpired();
}

}  // namespace Zandrel
