#include "game/foundation/ExtensionMethods.h"

namespace Zandrel::ExtensionMethods {
namespace {

/// What stands between groups of digits where the player's language is spoken.
const char* GroupSeparator() {
    const std::string& language = Morvique::LocalizationSystem::CurrentLanguage();
    if (language == "de" || language == "es" || language == "pt") return ".";
    return language == "fr" ? "\u00a0" : ",";
}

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
    for (size_t i = digits.size(); i > first + 3;) digits.insert(i -= 3, GroupSeparator());
    return digits;
}
std::string FormatWithSeparators(float number) {
    return FormatWithSeparators(static_cast<int64_t>(std::llround(number)));
}

bool IsBox(const Object& object) { return object.Tag() == "Box"; }

}  // namespace Zandrel::ExtensionMethods
