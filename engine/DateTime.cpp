#include "engine/DateTime.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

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

/// Reads `digits` figures at the place, which moves on; -1 if there aren't so many.
int Number(std::string_view text, size_t& place, size_t digits) {
    int number = 0;
    for (size_t i = 0; i < digits; i++, place++) {
        if (place >= text.size() || text[place] < '0' || text[place] > '9') return -1;
        number = number * 10 + (text[place] - '0');
    }
    return number;
}

struct Parts {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;

    bool Valid() const {
        using namespace std::chrono;
        return year >= 1 &&
               year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)).ok() &&
               hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    }
    DateTime Make(DateTime::Kind kind) const { return DateTime::Of(year, month, day, hour, minute, second, kind); }
};

/// The parts of a pattern in the order of their length, so that none is taken for another.
struct PatternPart {
    std::string_view name;
    int Parts::* part;
};
constexpr PatternPart kPatternParts[] = {{"yyyy", &Parts::year}, {"MM", &Parts::month},  {"dd", &Parts::day},
                                         {"HH", &Parts::hour},   {"mm", &Parts::minute}, {"ss", &Parts::second}};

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
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }
int DateTime::DayOfYear() const { return static_cast<int>((Date().ticks - Of(Year(), 1, 1).ticks) / kTicksPerDay) + 1; }

int64_t DateTime::TicksSince(DateTime other) const {
    bool asTheyRead = kind == other.kind || kind == Kind::Unspecified || other.kind == Kind::Unspecified;
    return asTheyRead ? ticks - other.ticks : ToUtc().ticks - other.ToUtc().ticks;
}

DateTime DateTime::AddSeconds(double seconds) const {
    return DateTime(ticks + std::llround(seconds * static_cast<double>(kTicksPerSecond)), kind);
}

std::string DateTime::Format(std::string_view pattern) const {
    Parts parts{Year(), Month(), Day(), Hour(), Minute(), Second()};
    std::string text;
    for (size_t i = 0; i < pattern.size();) {
        char number[16];
        if (pattern.substr(i, 3) == "fff") {
            std::snprintf(number, sizeof(number), "%03d", static_cast<int>(ticks / 10'000 % 1000));
            text += number;
            i += 3;
            continue;
        }
        bool found = false;
        for (const PatternPart& each : kPatternParts) {
            if (pattern.substr(i, each.name.size()) != each.name) continue;
            std::snprintf(number, sizeof(number), "%0*d", static_cast<int>(each.name.size()), parts.*each.part);
            text += number;
            i += each.name.size();
            found = true;
            break;
        }
        if (!found) text += pattern[i++];
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
    Parts parts;
    size_t place = 0;
    for (size_t i = 0; i < pattern.size();) {
        bool found = false;
        for (const PatternPart& each : kPatternParts) {
            if (pattern.substr(i, each.name.size()) != each.name) continue;
            parts.*each.part = Number(text, place, each.name.size());
            if (parts.*each.part < 0) return {};
            i += each.name.size();
            found = true;
            break;
        }
        if (found) continue;
        if (place >= text.size() || text[place++] != pattern[i++]) return {};
    }
    if (place != text.size() || !parts.Valid()) return {};
    return parts.Make(Kind::Unspecified);
}

std::optional<DateTime> DateTime::ParseIso(std::string_view text) {
    constexpr std::string_view kPattern = "yyyy-MM-ddTHH:mm:ss";
    std::string start(text.substr(0, kPattern.size()));
    if (start.size() > 10 && start[10] == ' ') start[10] = 'T';
    std::optional<DateTime> date = Parse(start, kPattern);
    if (!date) return {};
    size_t place = kPattern.size();
    if (place < text.size() && text[place] == '.') {
        double fraction = 0, step = 0.1;
        for (place++; place < text.size() && text[place] >= '0' && text[place] <= '9'; place++, step /= 10) {
            fraction += step * (text[place] - '0');
        }
        date = date->AddSeconds(fraction);
    }
    if (place == text.size()) return date;
    if (text.substr(place) == "Z") return DateTime(date->ticks, Kind::Utc);
    int sign = text[place] == '+' ? 1 : text[place] == '-' ? -1 : 0;
    int hours = Number(text, ++place, 2);
    if (place < text.size() && text[place] == ':') place++;
    int minutes = Number(text, place, 2);
    if (sign == 0 || hours < 0 || minutes < 0 || place != text.size()) return {};
    return DateTime(date->AddSeconds(-sign * (hours * 3600 + minutes * 60)).ticks, Kind::Utc);
}

}  // namespace engine
