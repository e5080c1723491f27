#pragma once

#include "engine/engine.h"

namespace Morvique {

/// What the channels of all payloads have in common: those who listen.
class BaseGameEventListeners : public engine::Asset {
public:
    void ClearAll();

protected:
    void Add(engine::Listener listener);
    void Remove(const engine::Listener& listener);
    void CallAll(const std::function<void(const engine::Listener&)>& call);

private:
    std::vector<engine::Listener> eventListeners;
};

/// A data asset over which those who count something reach those who care, without knowing each other.
/// Listeners are called last registered first; one may unregister itself while it is called.
template <class T>
class BaseGameEvent : public BaseGameEventListeners {
public:
    template <class Owner, class C>
    void RegisterListener(Owner* owner, void (C::*operation)(T)) {
        Add(engine::Listener(owner, operation));
    }
    template <class Owner, class C>
    void UnregisterListener(Owner* owner, void (C::*operation)(T)) {
        Remove(engine::Listener(owner, operation));
    }
    void Invoke(T payload) {
        CallAll([&](const engine::Listener& listener) { listener.Call<T>(payload); });
    }
};

struct Void {};

/// Carries an amount, such as how many boxes were destroyed.
class IntEvent : public BaseGameEvent<int> {
    EDITOR_FIELDS(IntEvent, engine::Asset)
};
class VoidEvent : public BaseGameEvent<Void> {
public:
    using BaseGameEvent::Invoke;
    void Invoke();

private:
    EDITOR_FIELDS(VoidEvent, engine::Asset)
};

}  // namespace Morvique
