#include "game/foundation/ExtensionMethods.h"

#include <fmt/format.h>

namespace Zandrel::ExtensionMethods {
namespace {

struct Action {
    std::function<void()> call;
};

Routine InvokeActionLoopRoutine(Component& /*owner*/, float interval, Action onUpdate, float maxDuration) {
    for (double passed = 0; passed < maxDuration;) {
        double before = Clock::Now();
        co_await Seconds(interval);
        if (onUpdate.call) onUpdate.call();
        passed += Clock::Now() - before;
    }
}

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

Routine CallAfterDelay(Component* component, std::function<void()> action, float duration) {
    return After(component, duration, std::move(action));
}
Routine CallAfterDelayUnscaledTime(Component* component, std::function<void()> action, float duration) {
    return AfterReal(component, duration, std::move(action));
}
Routine InvokeActionLoop(Component* component, float interval, std::function<void()> onUpdate, float maxDuration) {
    return InvokeActionLoopRoutine(*component, interval, {std::move(onUpdate)}, maxDuration);
}

std::string FormatWithSeparators(int64_t number) {
    std::string digits = std::to_string(number);
    size_t first = number < 0 ? 1 : 0;
    for (size_t i = digits.size(); i > first + 3;) digits.insert(i -= 3, SignsOfLanguage().group);
    return digits;
}
std::string FormatWithSeparators(float number) {
    return FormatWithSeparators(static_cast<int64_t>(std::llround(number)));
}
std::string FormatDecimal(float number, int least, int most) {
    std::string text = fmt::format("{:.{}f}", std::abs(number), most), decimals;
    if (size_t point = text.find('.'); point != std::string::npos) decimals = text.substr(point + 1);
    while (decimals.size() > static_cast<size_t>(least) && decimals.back() == '0') decimals.pop_back();
    bool isNegative = number < 0 && text.find_first_not_of("0.") != std::string::npos;
    return (isNegative ? "-" : "") + FormatWithSeparators(int64_t{std::atoll(text.c_str())}) +
           (decimals.empty() ? "" : SignsOfLanguage().decimal + decimals);
}

bool IsBox(const Object& object) { return object.Tag() == "Box"; }

Rectangle Mirrored(Rectangle place) {
    place.pivot.x = 1 - place.pivot.x;
    place.position.x = -place.position.x;
    place.anchorMin.x = 1 - std::exchange(place.anchorMax.x, 1 - place.anchorMin.x);
    return place;
}

}  // namespace Zandrel::ExtensionMethods
