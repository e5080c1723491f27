#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

/// A date and time of day in steps of 100 ns since 0001-01-01, with the note whether it is meant in UTC, in the
/// device's time zone, or just as it reads. Two dates are compared by the moments that they mean; beside one that only
/// reads, both count as they read.
class DateTime {
public:
    enum class Kind { Unspecified, Utc, Local };
    static constexpr int64_t kTicksPerSecond = 10'000'000;
    static constexpr int64_t kTicksPerDay = 86'400 * kTicksPerSecond;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : ticks(ticks), kind(kind) {}
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       Kind kind = Kind::Unspecified);

    static DateTime Now();     ///< of the device, in its time zone
    static DateTime UtcNow();  ///< of the device
    static DateTime FromUnix(double secondsSince1970);
    double ToUnix() const;  ///< what isn't UTC is taken as local
    DateTime ToUtc() const;
    DateTime ToLocal() const;

    int64_t Ticks() const { return ticks; }
    Kind GetKind() const { return kind; }
    int Year() const;
    int DayOfWeek() const { return static_cast<int>((ticks / kTicksPerDay + 1) % 7); }  ///< 0 = Sunday
    DateTime Date() const { return DateTime(ticks - ticks % kTicksPerDay, kind); }

    /// The moment that comes so much later, whatever the local clocks do meanwhile.
    DateTime AddSeconds(double seconds) const;
    /// By the calendar: the same time on another day.
    DateTime AddDays(double days) const;
    /// Seconds from the other to this one.
    double SecondsSince(DateTime other) const {
        return static_cast<double>(TicksSince(other)) / static_cast<double>(kTicksPerSecond);
    }
    auto operator<=>(const DateTime& other) const { return TicksSince(other) <=> 0; }
    bool operator==(const DateTime& other) const { return TicksSince(other) == 0; }

    std::string DayText() const;   ///< "2026-12-22"
    std::string TimeText() const;  ///< "10:00:05"
    std::string ToText(char between = ' ') const { return DayText() + between + TimeText(); }
    /// "2026-12-22T10:00", with a "T" or a space, and then with seconds, their fraction, and "Z" or an offset, which
    /// make it UTC.
    static std::optional<DateTime> Parse(const std::string& text);

private:
    int64_t TicksSince(DateTime other) const;

    int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};

}  // namespace engine
