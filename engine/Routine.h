#pragma once

#include <coroutine>
#include <functional>
#include <type_traits>

#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

struct Wait;

/// A member function of a component that can wait:
///
///     Routine Box::Burn(int times) {
///         for (int i = 0; i < times; i++) {
///             Flicker();
///             co_await Seconds(0.1f);
///         }
///     }
///
/// Calling it starts it, at once up to its first wait. It ends when its component's object is deactivated or
/// destroyed, and doesn't come back. Routines that wait are served once a frame, in the order of their start.
class [[maybe_unused]] Routine {
public:
    struct promise_type;

    Routine() = default;
    bool IsRunning() const;
    /// It ends where it waits. What it waited for goes on. A routine that has ended may be stopped, too.
    void Stop();

    // --- for the frame loop
    static void RunAll();
    static void StopAllOf(Component& component);
    static void Clear();

private:
    static void Stop(promise_type& routine);
    static void End(promise_type& routine);
    Ref<promise_type> state;
};

/// What a routine waits for: asked once a frame, from the next one on.
struct Wait {
    std::function<bool()> isOver;

    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> routine);
    void await_resume() const noexcept {}
};

Wait NextFrame();
Wait Seconds(float gameSeconds);
Wait RealSeconds(float seconds);
/// Until the condition holds; it costs at least one frame.
Wait Until(std::function<bool()> condition);
/// The same, or until so many real seconds have gone by.
Wait UntilOr(std::function<bool()> condition, float realSeconds);
Wait UntilEnded(Routine routine);

/// Calls the function once, after so many game seconds, never before the next frame. It belongs to the component like
/// a routine.
Routine After(Component* owner, float gameSeconds, std::function<void()> function);
Routine AfterReal(Component* owner, float seconds, std::function<void()> function);

}  // namespace engine

// --- how the language sees a routine

struct engine::Routine::promise_type : Referable {
    template <class Owner, class... A>
    explicit promise_type(Owner& owner, A&&...) : promise_type(static_cast<Component*>(&owner)) {}
    explicit promise_type(Component* owner);

    Ref<Component> owner;
    std::function<bool()> isOver;  ///< what it waits for
    double since = 0;              ///< by the real clock: when it began to wait
    bool executing = true;         ///< inside its own code, where it can't be taken down
    bool ended = false;            ///< taken down by the next pass at the latest

    /// On an inactive object a routine doesn't start.
    struct Start {
        bool allowed;
        bool await_ready() const noexcept { return allowed; }
        void await_suspend(std::coroutine_handle<> refused) const noexcept { refused.destroy(); }
        void await_resume() const noexcept {}
    };
    Routine get_return_object();
    Start initial_suspend() const noexcept { return {!ended}; }
    std::suspend_always final_suspend() noexcept;
    void return_void() const noexcept {}
    void unhandled_exception() const;

    Wait await_transform(Wait wait) { return wait; }
    Wait await_transform(Routine other) { return UntilEnded(other); }
    template <class T>
        requires requires(const T& t) { t.ToWait(); }
    Wait await_transform(const T& other) {
        return other.ToWait();
    }

    // Frames are used again: a waiting routine of a known size allocates nothing.
    static void* operator new(size_t size);
    static void operator delete(void* frame, size_t size);
};

namespace engine {
template <class A>
inline constexpr bool isFunctionObject = false;
template <class S>
inline constexpr bool isFunctionObject<std::function<S>> = true;
template <class A>
inline constexpr bool isRoutineHost =
    std::is_lvalue_reference_v<A> && std::is_base_of_v<Component, std::remove_cvref_t<A>>;
/// An aggregate with a destructor may be a lambda's closure, whose captures die with the caller.
template <class A>
inline constexpr bool outlivesCaller =
    isRoutineHost<A> || (!std::is_reference_v<A> && !std::is_pointer_v<A> && !isFunctionObject<A>);
}  // namespace engine

template <class... A>
struct std::coroutine_traits<engine::Routine, A...> {
    static_assert((engine::outlivesCaller<A> && ...),
                  "A routine is a member function of a component; its parameters are values (no reference, pointer or "
                  "function): it outlives its caller.");
    using promise_type = engine::Routine::promise_type;
};
