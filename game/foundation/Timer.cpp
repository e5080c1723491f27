#include "game/foundation/Timer.h"

#include <fmt/format.h>

#include "game/foundation/CLogger.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(Timer);
COMPONENT(TimerDateTime);
COMPONENT(TimerDynamicValidatedDateTime);

std::string FormatTimeLeft(double seconds) {
    int64_t left = static_cast<int64_t>(std::max(0.0, seconds));
    return fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}

// --- game time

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

// --- the device's clock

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

// --- the trusted date

void TimerDynamicValidatedDateTime::OnCreated() {
    ValidatedDateProvider::onValidated.Add(this, &TimerDynamicValidatedDateTime::OnDateTimeValidated);
}

std::optional<DateTime> TimerDynamicValidatedDateTime::CurrentTime() const {
    return useValidatedDateTime ? ValidatedDateProvider::Date() : DateTime::Now();
}

void TimerDynamicValidatedDateTime::StartTimer(double seconds, bool useTrustedDate) {
    if (useTrustedDate && !ValidatedDateProvider::HasDate()) {
        CLogger::LogWarning("Timer start failed: ValidatedDateTime is null");
        return;
    }
    useValidatedDateTime = useTrustedDate;
    timeLeft = seconds;
    endTime = CurrentTime()->AddSeconds(seconds);
    running = true;
}

void TimerDynamicValidatedDateTime::UpdateEndTime(DateTime end) {
    std::optional<DateTime> now = CurrentTime();
    if (!now) return ResetTimer();
    endTime = end;
    timeLeft = end.SecondsSince(*now);
    if (timeLeft <= 0) TimerExpired();
    onTimerUpdated.Raise(timeLeft);
}

void TimerDynamicValidatedDateTime::ResetTimer() {
    updateTimer = 0;
    running = false;
}

void TimerDynamicValidatedDateTime::TimerExpired() {
    ResetTimer();
    onTimerExpired.Raise();
}

void TimerDynamicValidatedDateTime::OnFrame() {
    if (!running) return;
    updateTimer += Clock::Delta();
    if (updateTimer <= updateDelay) return;
    std::optional<DateTime> now = CurrentTime();
    if (!now) return ResetTimer();
    updateTimer = 0;
    timeLeft = endTime.SecondsSince(*now);
    onTimerUpdated.Raise(timeLeft);
    if (timeLeft <= 0) TimerExpired();
}

void TimerDynamicValidatedDateTime::OnDateTimeValidated() {
    if (!running || !useValidatedDateTime) return;
    if (ValidatedDateProvider::HasDate()) {
        updateTimer = updateDelay;
    } else {
        ResetTimer();
    }
}

}  // namespace Zandrel
