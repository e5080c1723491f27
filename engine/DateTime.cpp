#include "engine/DateTime.h"

#include <fmt/format.h>

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <string_view>

#include "engine/Clock.h"

namespace engine {
namespace {

constexpr int64_t kUnixStart = 719'162 * DateTime::kTicksPerDay;

std::chrono::year_month_day Calendar(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days((ticks - kUnixStart) / DateTime::kTicksPerDay -
                                                   ((ticks - kUnixStart) % DateTime::kTicksPerDay < 0)));
}

/// What the device's time zone adds to UTC at that moment.
int64_t LocalOffset(int64_t utcTicks) {
    auto seconds = static_cast<time_t>((utcTicks - kUnixStart) / DateTime::kTicksPerSecond);
    tm local{};
    localtime_r(&seconds, &local);
    return local.tm_gmtoff * DateTime::kTicksPerSecond;
}

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, Kind kind) {
    using namespace std::chrono;
    auto days = sys_days(std::chrono::year(year) / month / day).time_since_epoch().count();
    return DateTime(kUnixStart + days * kTicksPerDay + (hour * 3600 + minute * 60 + second) * kTicksPerSecond, kind);
}

DateTime DateTime::FromUnix(double seconds) {
    return DateTime(kUnixStart + static_cast<int64_t>(seconds * static_cast<double>(kTicksPerSecond)), Kind::Utc);
}
DateTime DateTime::UtcNow() { return FromUnix(Clock::DeviceTime()); }
DateTime DateTime::Now() { return UtcNow().ToLocal(); }

double DateTime::ToUnix() const {
    return static_cast<double>(ToUtc().ticks - kUnixStart) / static_cast<double>(kTicksPerSecond);
}

DateTime DateTime::ToUtc() const {
    if (kind == Kind::Utc) return *this;
    // The offset belongs to the UTC moment, so it is looked up there: near a change of clocks the first guess is off.
    int64_t offset = LocalOffset(ticks - LocalOffset(ticks));
    return DateTime(ticks - offset, Kind::Utc);
}

DateTime DateTime::ToLocal() const {
    if (kind == Kind::Local) return *this;
    return DateTime(ticks + LocalOffset(ticks), Kind::Local);
}

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }

int64_t DateTime::TicksSince(DateTime other) const {
    bool asTheyRead = kind == Kind::Unspecified || other.kind == Kind::Unspecified;
    return asTheyRead ? ticks - other.ticks : ToUtc().ticks - other.ToUtc().ticks;
}

DateTime DateTime::AddSeconds(double seconds) const {
    if (kind == Kind::Local) return ToUtc().AddSeconds(seconds).ToLocal();
    return DateTime(ticks + std::llround(seconds * static_cast<double>(kTicksPerSecond)), kind);
}
DateTime DateTime::AddDays(double days) const {
    return DateTime(ticks + std::llround(days * static_cast<double>(kTicksPerDay)), kind);
}

std::string DateTime::DayText() const {
    std::chrono::year_month_day date = Calendar(ticks);
    return fmt::format("{:04}-{:02}-{:02}", Year(), static_cast<unsigned>(date.month()),
                       static_cast<unsigned>(date.day()));
}

std::string DateTime::TimeText() const {
    int64_t seconds = ticks / kTicksPerSecond;
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

std::optional<DateTime> DateTime::Parse(const std::string& text) {
    int year, month, day, hour, minute;
    char between;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d%c%2d:%2d", &year, &month, &day, &between, &hour, &minute) != 6)
        return {};
    if (between != 'T' && between != ' ') return {};
    DateTime date = Of(year, month, day, hour, minute);
    // Read back, what isn't written in full or doesn't exist becomes another text.
    std::string read = date.ToText(between).substr(0, 16);
    if (!text.starts_with(read)) return {};

    const char* rest = text.c_str() + read.size();
    if (*rest == ':') {
        char* end = nullptr;
        double seconds = std::strtod(rest + 1, &end);
        if (end == rest + 1 || !(seconds >= 0 && seconds < 60)) return {};
        date = date.AddSeconds(seconds);
        rest = end;
    }
    if (*rest == 0) return date;
    if (std::string_view(rest) == "Z") return DateTime(date.ticks, Kind::Utc);
    int hours, minutes, length = 0;
    char sign;
    bool isOffset = std::sscanf(rest, "%c%2d:%2d%n", &sign, &hours, &minutes, &length) == 3 ||
                    std::sscanf(rest, "%c%2d%2d%n", &sign, &hours, &minutes, &length) == 3;
    if (!isOffset || rest[length] != 0 || (sign != '+' && sign != '-')) return {};
    return DateTime(date.AddSeconds((sign == '+' ? -60 : 60) * (hours * 60 + minutes)).ticks, Kind::Utc);
}

}  // namespace engine
