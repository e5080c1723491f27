#pragma once

#include "engine/engine.h"

namespace Morvique {

/// A data asset over which those who count something reach those who care, without knowing each other.
/// Listeners are called last registered first; one may unregister itself while it is called.
template <class T>
class BaseGameEvent : public engine::Asset {
public:
    template <class Owner, class C>
    void RegisterListener(Owner* owner, void (C::*operation)(T)) {
        eventListeners.push_back(engine::Listener<T>(owner, operation));
    }
    template <class Owner, class C>
    void UnregisterListener(Owner* owner, void (C::*operation)(T)) {
        auto found = std::find(eventListeners.begin(), eventListeners.end(), engine::Listener<T>(owner, operation));
        if (found != eventListeners.end()) eventListeners.erase(found);
    }
    void Invoke(T payload) {
        for (size_t i = eventListeners.size(); i > 0; i--) {
            // Others may have left as well.
            if (i > eventListeners.size()) i = eventListeners.size();
            if (i == 0) return;
            engine::Listener<T> listener = eventListeners[i - 1];
            listener.Call(payload);
        }
    }
    void ClearAll() { eventListeners.clear(); }

private:
    std::vector<engine::Listener<T>> eventListeners;
};

struct Void {};

/// Carries an amount, such as how many boxes were destroyed.
class IntEvent : public BaseGameEvent<int> {
    EDITOR_FIELDS(IntEvent, engine::Asset)
};
class VoidEvent : public BaseGameEvent<Void> {
public:
    using BaseGameEvent::Invoke;
    void Invoke() { Invoke(Void{}); }

private:
    EDITOR_FIELDS(VoidEvent, engine::Asset)
};

}  // namespace Morvique
