#pragma once

namespace Zandrel {

/// Seconds until something is due that comes once in a period, by the date in the save. One that lies further ahead was
/// written while the clock was wrong; it counts as now, or the player would wait for years.
inline double SecondsUntilDue(double byTheSave, double period) {
    constexpr double kMayBeOff = 3600;  // two clocks that are both right
    return byTheSave > period + kMayBeOff ? 0 : byTheSave;
}

}  // namespace Zandrel
