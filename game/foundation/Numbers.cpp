#include "game/foundation/Numbers.h"

#include <fmt/format.h>

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {
namespace {

/// What stands between groups of digits and before decimals where the player's language is spoken.
struct Signs {
    const char *group, *decimal;
};
Signs SignsOfLanguage() {
    const std::string& language = Morvique::LocalizationSystem::CurrentLanguage();
    if (language == "de" || language == "es" || language == "pt") return {".", ","};
    return language == "fr" ? Signs{"\u00a0", ","} : Signs{",", "."};
}

}  // namespace

std::string ExtensionMethods::FormatWithSeparators(int64_t number) {
    std::string digits = std::to_string(number);
    size_t first = number < 0 ? 1 : 0;
    for (size_t i = digits.size(); i > first + 3;) digits.insert(i -= 3, SignsOfLanguage().group);
    return digits;
}
std::string ExtensionMethods::FormatWithSeparators(float number) {
    return FormatWithSeparators(static_cast<int64_t>(std::llround(number)));
}

std::string FormatDecimal(float number, int least, int most) {
    std::string text = fmt::format("{:.{}f}", std::abs(number), most), decimals;
    if (size_t point = text.find('.'); point != std::string::npos) decimals = text.substr(point + 1);
    while (decimals.size() > static_cast<size_t>(least) && decimals.back() == '0') decimals.pop_back();
    bool isNegative = number < 0 && text.find_first_not_of("0.") != std::string::npos;
    return (isNegative ? "-" : "") + ExtensionMethods::FormatWithSeparators(int64_t{std::atoll(text.c_str())}) +
           (decimals.empty() ? "" : SignsOfLanguage().decimal + decimals);
}

}  // namespace Zandrel
