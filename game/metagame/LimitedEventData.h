#pragma once

#include "game/economy/Unlockable.h"

namespace Zandrel {

/// A day of every year.
struct EventDate {
    int month = 1, day = 1;
    DateTime ToDateTime(int year) const { return DateTime::Of(year, month, day); }
    RECORD_FIELDS(EventDate, month, day)
};

/// A time of the year with a currency, missions and a shop of its own.
class LimitedEventData : public Identifiable {
public:
    enum class Types { SlipperCannon, Halloween, Christmas };

    Types Type() const { return type; }
    /// The last day doesn't belong to it any more. A window may run over the new year.
    bool IsActiveAtDate(DateTime date);
    /// By the trusted date; never without one.
    bool IsActiveNow();
    /// The date's format gets the month and the day, the range's "$start" and "$end" both ends.
    std::string GetLocalizedDateRange(const std::string& dateFormat, const std::string& rangeFormat) const;
    DateTime StartDateTime, EndDateTime;  ///< of the window that the last question was about

private:
    Types type = Types::SlipperCannon;
    EventDate startDate, endDate;
    EDITOR_FIELDS(LimitedEventData, Identifiable, type, startDate, endDate)
};
ENUM_NAMES(LimitedEventData::Types, SlipperCannon, Halloween, Christmas)

}  // namespace Zandrel
