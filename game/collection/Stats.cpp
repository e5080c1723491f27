#include "game/collection/Stats.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

std::string Stats::FormatNumber(float value) { return ExtensionMethods::FormatDecimal(value, 0, 3); }
std::string Stats::FormatToPercentage(float value) { return std::to_string(RoundHalfToEven(value * 100.0f)); }

}  // namespace Zandrel
