#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Component.h"
#include "engine/PerRun.h"

namespace engine {

/// A function with its owner: For(this, ...) is skipped once the owner is gone, Always(...) runs in any case and
/// may only capture values and references. A bare lambda is refused, since nobody would know how long it holds.
template <class F>
struct OwnedFunction {
    Ref<Referable> owner;
    bool always;
    F function;
};
template <class Owner, class F>
OwnedFunction<F> For(Owner* owner, F function) {
    return {Ref<Referable>(owner), false, std::move(function)};
}
template <class F>
OwnedFunction<F> Always(F function) {
    return {{}, true, std::move(function)};
}

/// What is called when a service answers, a tween ends, a popup closes.
template <class... A>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F>
    Callback(OwnedFunction<F> f) : owner(f.owner), always(f.always), function(std::move(f.function)) {}

    explicit operator bool() const { return function != nullptr; }
    bool IsWanted() const { return function && (always || owner); }
    void operator()(A... arguments) const {
        if (!IsWanted()) return;
        Log::Guard("in a callback", [&] { function(arguments...); });
    }

private:
    Ref<Referable> owner;
    bool always = false;
    std::function<void(A...)> function;
};

/// One entry in a list of those who want to know: an operation of an object, or a function with its owner. Equal
/// entries call the same operation of the same object. Whoever calls it gives the arguments for which it was made: its
/// own type doesn't know them, so that the lists of all events are compiled once.
class Listener {
public:
    template <class Owner, class C, class... A>
    Listener(Owner* to, void (C::*operation)(A...)) : owner(to) {
        static_assert(sizeof(operation) <= sizeof(member));
        C* target = to;
        object = target;
        std::memcpy(member, &operation, sizeof(operation));
        Thunk<A...> thunk = [](void* object, const char* member, A... arguments) {
            void (C::*operation)(A...);
            std::memcpy(&operation, member, sizeof(operation));
            (static_cast<C*>(object)->*operation)(arguments...);
        };
        call = reinterpret_cast<void (*)()>(thunk);
    }
    template <class... A, class F>
    static Listener Of(OwnedFunction<F> f) {
        Listener listener;
        listener.owner = f.owner;
        listener.always = f.always;
        listener.function = std::make_shared<F>(std::move(f.function));
        listener.object = listener.function.get();
        Thunk<A...> thunk = [](void* object, const char*, A... arguments) { (*static_cast<F*>(object))(arguments...); };
        listener.call = reinterpret_cast<void (*)()>(thunk);
        return listener;
    }

    bool IsWanted() const { return always || owner; }
    template <class... A>
    void Call(A... arguments) const {
        if (!IsWanted()) return;
        auto typed = reinterpret_cast<Thunk<A...>>(call);
        Log::Guard([this] { return Place(); }, [&] { typed(object, member, arguments...); });
    }
    bool operator==(const Listener& o) const;

private:
    template <class... A>
    using Thunk = void (*)(void* object, const char* member, A...);
    Listener() = default;
    std::string Place() const;

    Ref<Referable> owner;
    bool always = false;
    void* object = nullptr;
    char member[2 * sizeof(void*)] = {};
    void (*call)() = nullptr;
    std::shared_ptr<void> function;
};

/// What all events have in common: those who listen.
class EventBase {
public:
    bool HasListeners() const;
    void Clear() { listeners = nullptr; }

protected:
    void Push(Listener listener);
    void Remove(const Listener& listener);

    std::shared_ptr<std::vector<Listener>> listeners;

private:
    std::vector<Listener>& Own();
};

/// Announces that something has happened. A raise calls everyone who was subscribed when it began, in the order of
/// subscription, except those who are gone. A subscription ends with its component at the latest.
/// Who subscribes twice is called twice; Remove takes away one.
template <class... A>
class Event : public EventBase {
public:
    /// event.Add(this, &Box::OnPaused)
    template <class Owner, class C>
    void Add(Owner* owner, void (C::*operation)(A...)) {
        Push(Listener(owner, operation));
    }
    template <class Owner, class C>
    void Add(Ref<Owner> owner, void (C::*operation)(A...)) {
        Add(owner.Get(), operation);
    }
    /// event.Add(For(this, [](...) {...})): for listeners that nobody has to remove.
    template <class F>
    void Add(OwnedFunction<F> function) {
        Push(Listener::Of<A...>(std::move(function)));
    }
    template <class Owner, class C>
    void Remove(Owner* owner, void (C::*operation)(A...)) {
        EventBase::Remove(Listener(owner, operation));
    }
    void Raise(A... arguments) const {
        std::shared_ptr<const std::vector<Listener>> all = listeners;
        if (!all) return;
        for (const Listener& listener : *all) listener.Call<A...>(arguments...);
    }
    /// Takes all listeners over, for one that wants to decide when they are called. What is left is empty.
    Event TakeAll() { return std::exchange(*this, Event()); }
};

/// An event of a class as a whole: `static inline StaticEvent<int> onScore;`. A restart forgets its listeners.
template <class... A>
class StaticEvent final : public PerRunBase, public Event<A...> {
    void Reset() override { EventBase::Clear(); }
};

}  // namespace engine
