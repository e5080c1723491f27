#include "game/collection/LimitedEventData.h"

#include <fmt/format.h>

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/online/ValidatedDateProvider.h"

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

std::string LimitedEventData::GetLocalizedDateRange(const std::string& dateFormat,
                                                    const std::string& rangeFormat) const {
    auto write = [&](const EventDate& date) { return fmt::format(fmt::runtime(dateFormat), date.month, date.day); };
    return FillIn(FillIn(rangeFormat, "$start", write(startDate)), "$end", write(endDate));
}

bool LimitedEventData::IsActiveNow() {
    std::optional<DateTime> now = ValidatedDateProvider::Date();
    return now && IsActiveAtDate(now->Date());
}

DateTime LimitedEventData::NextStart(DateTime now) const {
    DateTime thisYear = startDate.ToDateTime(now.Year());
    return thisYear > now.Date() ? thisYear : startDate.ToDateTime(now.Year() + 1);
}

bool LimitedEventData::OwnsExclusive(RewardType reward) const {
    if (reward == RewardType::LimitedEventWeapon) return limitedEventWeapon && limitedEventWeapon->IsUnlocked();
    if (reward == RewardType::LimitedEventBackground)
        return limitedEventBackground && limitedEventBackground->IsUnlocked();
    return reward == RewardType::LimitedEventBoxSkins &&
           std::all_of(limitedEventBoxSkins.begin(), limitedEventBoxSkins.end(),
                       [](auto& skin) { return skin->IsUnlocked(); });
}

}  // namespace Zandrel
