#include "game/foundation/PluralFormatter.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

namespace {

std::string Print(double number) {
    char text[32];
    bool isWhole = std::abs(number) < 1e15 && number == std::floor(number);
    std::snprintf(text, sizeof(text), isWhole ? "%.0f" : "%.7g", number);
    return text;
}

/// The number of an argument at the end of a group, or -1.
int NumberOf(const std::string& digits, size_t count) {
    bool isNumber = !digits.empty() && digits.size() < 4 &&
                    std::all_of(digits.begin(), digits.end(), [](char c) { return c >= '0' && c <= '9'; });
    int number = isNumber ? std::atoi(digits.c_str()) : -1;
    return number < static_cast<int>(count) ? number : -1;
}

/// What stands for the text between two braces; nothing if no argument fits.
std::optional<std::string> Fill(const std::string& inside, const PluralFormatter::Arguments& arguments) {
    size_t first = inside.find(';'), second = inside.find(';', first + 1);
    bool isPlural = first != std::string::npos && second != std::string::npos;
    int which = NumberOf(isPlural ? inside.substr(second + 1) : inside, arguments.size());
    if (which < 0) return {};
    double argument = arguments[static_cast<size_t>(which)];
    if (!isPlural) return Print(argument);
    return std::nearbyint(argument) == 1 ? inside.substr(0, first) : inside.substr(first + 1, second - first - 1);
}

}  // namespace

std::string PluralFormatter::Format(const std::string& pattern, const std::string& errorIdentifier,
                                    const Arguments& arguments) {
    std::string text;
    size_t at = 0;
    for (size_t open; (open = pattern.find('{', at)) != std::string::npos;) {
        size_t close = pattern.find('}', open);
        std::optional<std::string> filled =
            close == std::string::npos ? std::nullopt : Fill(pattern.substr(open + 1, close - open - 1), arguments);
        if (!filled) return "Wrong plural formatted string for " + errorIdentifier;
        text += pattern.substr(at, open - at) + *filled;
        at = close + 1;
    }
    return text + pattern.substr(at);
}

std::string LocalizedStringExtensions::FillAmount(const std::string& text, int amount, bool useFormatWithSeparators) {
    return FillIn(text, "$amount",
                  useFormatWithSeparators ? ExtensionMethods::FormatWithSeparators(amount) : std::to_string(amount));
}
std::string LocalizedStringExtensions::FillPlaceholder1(const std::string& text, const std::string& valueToFill) {
    return FillIn(text, "$placeholder1", valueToFill);
}

}  // namespace Zandrel
