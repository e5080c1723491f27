#include "game/foundation/online/TimerDynamicValidatedDateTime.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(TimerDynamicValidatedDateTime);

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
