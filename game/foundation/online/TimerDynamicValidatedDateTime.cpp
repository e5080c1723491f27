#include "game/foundation/online/TimerDynamicValidatedDateTime.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(TimerDynamicValidatedDateTime);

void TimerDynamicValidatedDateTime::OnCreated() {
    TimerDateTime::OnCreated();
    ValidatedDateProvider::onValidated.Add(this, &TimerDynamicValidatedDateTime::OnDateTimeValidated);
}

std::optional<DateTime> TimerDynamicValidatedDateTime::CurrentTime() const {
    return useValidatedDateTime ? ValidatedDateProvider::Date() : TimerDateTime::CurrentTime();
}

void TimerDynamicValidatedDateTime::StartTimer(double seconds, bool useTrustedDate) {
    if (useTrustedDate && !ValidatedDateProvider::HasDate()) {
        CLogger::LogWarning("Timer start failed: ValidatedDateTime is null");
        return;
    }
    useValidatedDateTime = useTrustedDate;
    TimerDateTime::StartTimer(seconds);
}

void TimerDynamicValidatedDateTime::OnDateTimeValidated() {
    if (!TimerRunning() || !useValidatedDateTime) return;
    if (ValidatedDateProvider::HasDate()) {
        UpdateNextFrame();
    } else {
        ResetTimer();
    }
}

}  // namespace Zandrel
