#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/Track.h"

namespace engine {

enum class Ease { Linear, InQuad, OutQuad, InOutQuad, InOutSine, InBack, OutBack, OutBounce, Smoothstep, Smootherstep };
ENUM_NAMES(Ease, Linear, InQuad, OutQuad, InOutQuad, InOutSine, InBack, OutBack, OutBounce, Smoothstep, Smootherstep)
float Apply(Ease ease, float share);

/// A change over time:
///
///     MoveTo(object, {3, 0}, 0.2f).With(Ease::OutBack).Then(For(this, [this] { Land(); }));
///
/// For steps one after the other a routine waits for each: co_await MoveTo(...).
/// Nothing moves or ends before the next update, so everything can be set after the call that starts it. It runs on
/// game time unless told otherwise, also while its target is inactive, and ends silently with its target or owner.
class Tween {
public:
    Tween() = default;

    Tween& With(Ease ease);
    Tween& With(Curve curve);
    Tween& After(float delay);
    Tween& InRealTime(bool real = true);
    Tween& Loop(int times = -1);          ///< again from the start; -1 = for ever
    Tween& BackAndForth(int times = -1);  ///< there, back, there ...
    Tween& Then(Callback<> whenCompleted);
    /// It also ends with this component.
    Tween& OwnedBy(Component* owner);

    bool IsRunning() const;
    /// Jumps to the end and tells who waits for it.
    void Complete();
    /// Stops where it is; nobody is told.
    void Kill();
    Wait ToWait() const;

    // --- for the frame loop
    static void RunAll();
    static void Clear();

private:
    struct State;
    static std::vector<std::unique_ptr<State>> all;  // by their start
    Ref<State> state;
    template <class T>
    Tween& Set(T State::* field, T value);
    friend Tween Change(Ref<Referable> target, float seconds, std::function<void(float)> apply);
    friend Tween PunchScale(Ref<Object> object, Vec2 strength, float seconds);
    friend void KillTweens(Ref<Referable> target, bool complete);
    friend Tween Every(Component* owner, float first, float interval, std::function<void()> function);
};

/// The general form: `apply` gets the eased share, 0 to 1 (and beyond, for eases that swing).
Tween Change(Ref<Referable> target, float seconds, std::function<void(float share)> apply);
/// From one value to another: ChangeValue(this, 0, 100, 0.5f, [this](int score) { Show(score); })
template <class T, class Set>
Tween ChangeValue(Ref<Referable> target, T from, T to, float seconds, Set set) {
    return Change(target, seconds, [from, to, set](float share) { set(Lerp(from, to, share)); });
}

// What starts where the target is when the tween begins to move.
Tween MoveTo(Ref<Object> object, Vec2 world, float seconds);
Tween MoveLocalTo(Ref<Object> object, Vec2 local, float seconds);
Tween MoveAnchoredTo(Ref<Object> object, Vec2 place, float seconds);
Tween TurnTo(Ref<Object> object, float localDegrees, float seconds);
Tween TurnBy(Ref<Object> object, float degrees, float seconds);
Tween ScaleTo(Ref<Object> object, Vec2 scale, float seconds);
/// One swing out by `strength` and exactly back.
Tween PunchScale(Ref<Object> object, Vec2 strength, float seconds);

/// Ends all tweens of a target; `complete` lets them jump to their end first.
void KillTweens(Ref<Referable> target, bool complete = false);

/// Calls the function after `first` game seconds and then every `interval`. Unlike a routine it outlives deactivation:
/// it ends when it is killed or with the component.
Tween Every(Component* owner, float first, float interval, std::function<void()> function);

}  // namespace engine
