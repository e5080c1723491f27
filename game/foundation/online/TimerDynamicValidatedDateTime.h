#pragma once

#include "game/foundation/TimerDateTime.h"

namespace Zandrel {

/// Counts down to a moment on the trusted date, or on the device's clock. It stops silently when the date is lost.
class TimerDynamicValidatedDateTime : public TimerDateTime {
public:
    void StartTimer(double seconds, bool useTrustedDate);

protected:
    void OnCreated() override;
    std::optional<DateTime> CurrentTime() const override;

private:
    void OnDateTimeValidated();

    EDITOR_FIELDS(TimerDynamicValidatedDateTime, TimerDateTime)
    bool useValidatedDateTime = false;
};

}  // namespace Zandrel
