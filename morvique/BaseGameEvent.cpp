#include "morvique/BaseGameEvent.h"

namespace Morvique {

ASSET(IntEvent);
ASSET(VoidEvent);

void BaseGameEventListeners::ClearAll() { eventListeners.clear(); }

void BaseGameEventListeners::Add(engine::Listener listener) { eventListeners.push_back(std::move(listener)); }

void BaseGameEventListeners::Remove(const engine::Listener& listener) {
    auto found = std::ranges::find(eventListeners, listener);
    if (found != eventListeners.end()) eventListeners.erase(found);
}

void BaseGameEventListeners::CallAll(const std::function<void(const engine::Listener&)>& call) {
    for (size_t i = eventListeners.size(); i > 0; i--) {
        i = std::min(i, eventListeners.size());  // others may have left as well
        if (i == 0) return;
        call(engine::Listener(eventListeners[i - 1]));
    }
}

void VoidEvent::Invoke() { Invoke(Void{}); }

}  // namespace Morvique
