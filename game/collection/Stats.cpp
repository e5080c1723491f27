#include "game/collection/Stats.h"

#include <fmt/format.h>

#include "morvique/LocalizationSystem.h"

namespace Zandrel {

std::string Stats::FormatNumber(float value) { return WithDecimalSeparator(fmt::format("{}", value)); }
std::string Stats::WithDecimalSeparator(std::string number) {
    const std::string& language = Morvique::LocalizationSystem::CurrentLanguage();
    bool comma = language == "de" || language == "es" || language == "fr" || language == "pt";
    if (comma) std::replace(number.begin(), number.end(), '.', ',');
    return number;
}
std::string Stats::FormatToPercentage(float value) { return std::to_string(RoundHalfToEven(value * 100.0f)); }

}  // namespace Zandrel
