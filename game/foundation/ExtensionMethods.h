#pragma once

#include <unordered_set>

#include "game/Zandrel.h"

namespace Zandrel {

/// Small helpers that the whole game leans on.
namespace ExtensionMethods {
/// Calls the action once, after so many game seconds, never inside this call. It is dropped when the component's object
/// is deactivated or destroyed.
Routine CallAfterDelay(Component* component, std::function<void()> action, float duration);
Routine CallAfterDelayUnscaledTime(Component* component, std::function<void()> action, float duration);
/// Calls the action every `interval` game seconds until `maxDuration` has passed.
Routine InvokeActionLoop(Component* component, float interval, std::function<void()> onUpdate, float maxDuration);

/// With groups of three digits, as the player's language writes them.
std::string FormatWithSeparators(int64_t number);
std::string FormatWithSeparators(float number);
inline std::string FormatWithSeparators(int number) { return FormatWithSeparators(static_cast<int64_t>(number)); }
/// With at least so many digits behind the decimal sign, and further ones if they say something.
std::string FormatDecimal(float number, int least = 1, int most = 1);

inline Colour WithAlpha(Colour colour, float alpha) { return colour.WithAlpha(alpha); }
bool IsBox(const Object& object);
/// The same place on the other side of the screen.
Rectangle Mirrored(Rectangle place);

/// The first of all with the same key.
template <class T, class KeyOf>
std::vector<T> DistinctBy(const std::vector<T>& all, KeyOf keyOf) {
    std::unordered_set<std::decay_t<decltype(keyOf(all.front()))>> seen;
    std::vector<T> firsts;
    std::copy_if(all.begin(), all.end(), std::back_inserter(firsts),
                 [&](const T& each) { return seen.insert(keyOf(each)).second; });
    return firsts;
}
/// Any element, or an empty value from an empty list.
template <class T>
T GetRandomElement(const std::vector<T>& list) {
    return list.empty() ? T() : Random::Of(list);
}
}  // namespace ExtensionMethods

/// Writes an event anew so that its present listeners only hear it while `shouldForward` agrees. One that fails doesn't
/// keep the others from hearing it.
struct EventHelper {
    template <class... A>
    static void AllowBlocking(Event<A...>& event, std::function<bool()> shouldForward) {
        if (!event.HasListeners()) return event.Clear();
        event.Add(Always([all = event.TakeAll(), shouldForward = std::move(shouldForward)](A... arguments) {
            if (shouldForward()) all.Raise(arguments...);
        }));
    }
};

}  // namespace Zandrel
