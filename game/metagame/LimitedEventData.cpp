#include "game/metagame/LimitedEventData.h"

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

bool LimitedEventData::IsActiveNow() {
    return ValidatedDateProvider::HasDate() && IsActiveAtDate(ValidatedDateProvider::DateOrFallbackDate().Date());
}

}  // namespace Zandrel
