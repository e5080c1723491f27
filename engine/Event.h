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

/// One entry in a list of those who want to know: an operation of an object, or a callback. Equal entries call the same
/// operation of the same object.
template <class... A>
class Listener {
public:
    template <class Owner, class C>
    Listener(Owner* to, void (C::*operation)(A...)) : owner(to) {
        static_assert(sizeof(operation) <= sizeof(member));
        C* target = to;
        object = target;
        std::memcpy(member, &operation, sizeof(operation));
        call = [](void* object, const char* member, A... arguments) {
            void (C::*operation)(A...);
            std::memcpy(&operation, member, sizeof(operation));
            (static_cast<C*>(object)->*operation)(arguments...);
        };
    }
    explicit Listener(Callback<A...> f) : function(std::make_shared<Callback<A...>>(std::move(f))) {}

    bool IsWanted() const { return function ? function->IsWanted() : static_cast<bool>(owner); }
    void Call(A... arguments) const {
        if (function) return (*function)(arguments...);
        if (!owner) return;
        Log::Guard([this] { return "in a listener of " + PrintReference(owner.Get()); },
                   [&] { call(object, member, arguments...); });
    }
    bool operator==(const Listener& o) const {
        return owner == o.owner && object == o.object && function == o.function &&
               std::memcmp(member, o.member, sizeof(member)) == 0;
    }

private:
    Ref<Referable> owner;
    void* object = nullptr;
    char member[2 * sizeof(void*)] = {};
    void (*call)(void*, const char*, A...) = nullptr;
    std::shared_ptr<Callback<A...>> function;
};

/// Announces that something has happened. A raise calls everyone who was subscribed when it began, in the order of
/// subscription, except those who are gone. A subscription ends with its component at the latest.
/// Who subscribes twice is called twice; Remove takes away one.
template <class... A>
class Event {
public:
    /// event.Add(this, &Box::OnPaused)
    template <class Owner, class C>
    void Add(Owner* owner, void (C::*operation)(A...)) {
        Push(Listener<A...>(owner, operation));
    }
    template <class Owner, class C>
    void Add(Ref<Owner> owner, void (C::*operation)(A...)) {
        Add(owner.Get(), operation);
    }
    /// event.Add(For(this, [](...) {...})): for listeners that nobody has to remove.
    template <class F>
    void Add(OwnedFunction<F> function) {
        Push(Listener<A...>(Callback<A...>(std::move(function))));
    }
    template <class Owner, class C>
    void Remove(Owner* owner, void (C::*operation)(A...)) {
        Listener<A...> wanted(owner, operation);
        for (size_t i = 0; i < Count(); i++) {
            if ((*listeners)[i] != wanted) continue;
            Own().erase(Own().begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
    }
    void Raise(A... arguments) const {
        if (!listeners || listeners->empty()) return;
        std::shared_ptr<const std::vector<Listener<A...>>> all = listeners;
        for (const Listener<A...>& listener : *all) listener.Call(arguments...);
    }
    bool HasListeners() const {
        for (size_t i = 0; i < Count(); i++) {
            if ((*listeners)[i].IsWanted()) return true;
        }
        return false;
    }
    void Clear() { listeners = nullptr; }
    /// Takes all listeners over, for one that wants to decide when they are called. What is left is empty.
    Event TakeAll() { return std::exchange(*this, Event()); }

private:
    size_t Count() const { return listeners ? listeners->size() : 0; }
    /// The list to be changed: a raise under way keeps the one it began with.
    std::vector<Listener<A...>>& Own() {
        if (!listeners) {
            listeners = std::make_shared<std::vector<Listener<A...>>>();
        } else if (listeners.use_count() > 1) {
            listeners = std::make_shared<std::vector<Listener<A...>>>(*listeners);
        }
        return *listeners;
    }
    void Push(Listener<A...> listener) {
        std::vector<Listener<A...>>& list = Own();
        if (list.size() == list.capacity()) std::erase_if(list, [](const Listener<A...>& l) { return !l.IsWanted(); });
        list.push_back(std::move(listener));
    }

    std::shared_ptr<std::vector<Listener<A...>>> listeners;
};

/// An event of a class as a whole: `static inline StaticEvent<int> onScore;`. A restart forgets its listeners.
template <class... A>
class StaticEvent final : public PerRunBase, public Event<A...> {
    void Reset() override { Event<A...>::Clear(); }
    size_t Size() const override { return sizeof(*this); }
};

}  // namespace engine
