#pragma once

#include "game/foundation/PluralFormatter.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// Says on a label how long the trusted day still lasts.
class NextDayTimer {
public:
    /// Every frame. True once a new day has begun.
    bool Refresh(Ref<Label> label, LocalizedString format) {
        constexpr double kInterval = 0.05;
        std::optional<DateTime> now = ValidatedDateProvider::Date();
        if (!now || Clock::RealNow() < next) return false;
        next = Clock::RealNow() + kInterval;
        DateTime day = now->Date();
        int minutes = static_cast<int>(day.AddDays(1).SecondsSince(*now)) / 60 + 1;
        Write(label,
              PluralFormatter::Format(format, {static_cast<double>(minutes / 60), static_cast<double>(minutes % 60)}));
        return std::exchange(today, day).value_or(day) < day;
    }

private:
    std::optional<DateTime> today;  // the trusted one
    double next = 0;
};

}  // namespace Zandrel
