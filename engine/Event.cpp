#include "engine/Event.h"

#include <algorithm>

namespace engine {

bool Listener::operator==(const Listener& o) const {
    return owner == o.owner && object == o.object && std::memcmp(member, o.member, sizeof(member)) == 0;
}

std::string Listener::Place() const {
    return owner ? "in a listener of " + PrintReference(owner.Get()) : "in a callback";
}

bool EventBase::HasListeners() const { return listeners && std::ranges::any_of(*listeners, &Listener::IsWanted); }

void EventBase::Push(Listener listener) {
    std::vector<Listener>& list = Own();
    if (list.size() == list.capacity()) std::erase_if(list, [](const Listener& each) { return !each.IsWanted(); });
    list.push_back(std::move(listener));
}

void EventBase::Remove(const Listener& listener) {
    if (!listeners) return;
    std::vector<Listener>& list = Own();
    auto found = std::ranges::find(list, listener);
    if (found != list.end()) list.erase(found);
}

/// The list to be changed: a raise under way keeps the one it began with.
std::vector<Listener>& EventBase::Own() {
    if (!listeners) {
        listeners = std::make_shared<std::vector<Listener>>();
    } else if (listeners.use_count() > 1) {
        listeners = std::make_shared<std::vector<Listener>>(*listeners);
    }
    return *listeners;
}

}  // namespace engine
