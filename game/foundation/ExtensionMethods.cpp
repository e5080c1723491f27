#include "game/foundation/ExtensionMethods.h"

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

bool IsBox(const Object& object) { return object.Tag() == "Box"; }

}  // namespace Zandrel::ExtensionMethods
