#include "game/metagame/LimitedEventData.h"

#include <fmt/format.h>

#include "game/foundation/ValidatedDateProvider.h"

namespace Zandrel {

ASSET(LimitedEventData);

bool LimitedEventData::IsActiveAtDate(DateTime date) {
    int year = date.Year();
    StartDateTime = startDate.ToDateTime(year);
    EndDateTime = endDate.ToDateTime(year);
    if (StartDateTime > EndDateTime) {
        if (date >= StartDateTime) {
            EndDateTime = endDate.ToDateTime(year + 1);
        } else {
            StartDateTime = startDate.ToDateTime(year - 1);
        }
    }
    return date >= StartDateTime && date < EndDateTime;
}

std::string LimitedEventData::GetLocalizedDateRange(const std::string& dateFormat, const std::string& rangeFormat) const {
    auto write = [&](const EventDate& date) { return fmt::format(fmt::runtime(dateFormat), date.month, date.day); };
    std::string text = rangeFormat;
    if (size_t at = text.find("$start"); at != std::string::npos) text.replace(at, 6, write(startDate));
    if (size_t at = text.find("$end"); at != std::string::npos) text.replace(at, 4, write(endDate));
    return text;
}

bool LimitedEventData::IsActiveNow() {
    return ValidatedDateProvider::HasDate() && IsActiveAtDate(ValidatedDateProvider::DateOrFallbackDate().Date());
}

}  // namespace Zandrel
