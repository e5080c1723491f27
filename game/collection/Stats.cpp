#include "game/collection/Stats.h"

#include <fmt/format.h>

namespace Zandrel {

std::string Stats::FormatNumber(float value) { return fmt::format("{}", value); }
std::string Stats::FormatToPercentage(float value) { return std::to_string(RoundHalfToEven(value * 100.0f)); }

}  // namespace Zandrel
