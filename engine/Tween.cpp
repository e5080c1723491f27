#include "engine/Tween.h"

#include "engine/Clock.h"

namespace engine {

float Apply(Ease ease, float t) {
    constexpr float kOvershoot = 1.70158f;
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InQuad: return t * t;
        case Ease::OutQuad: return t * (2 - t);
        case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
        case Ease::InOutSine: return 0.5f - 0.5f * std::cos(kPi * t);
        case Ease::InBack: return t * t * ((kOvershoot + 1) * t - kOvershoot);
        case Ease::OutBack: return 1 - Apply(Ease::InBack, 1 - t);
        case Ease::OutBounce: {
            constexpr float n = 7.5625f, d = 2.75f;
            if (t < 1 / d) return n * t * t;
            if (t < 2 / d) return n * (t - 1.5f / d) * (t - 1.5f / d) + 0.75f;
            if (t < 2.5f / d) return n * (t - 2.25f / d) * (t - 2.25f / d) + 0.9375f;
            return n * (t - 2.625f / d) * (t - 2.625f / d) + 0.984375f;
        }
        case Ease::Smoothstep: return t * t * (3 - 2 * t);
        case Ease::Smootherstep: return t * t * t * (t * (t * 6 - 15) + 10);
    }
    return t;
}

struct Tween::State : Referable {
    Ref<Referable> target;
    Ref<Referable> owner;
    bool owned = false;
    float seconds = 0, delay = 0;
    double time = 0;
    Ease ease = Ease::OutQuad;
    Curve curve;
    bool real = false, backAndForth = false;
    int times = 1;
    std::function<void(float)> apply;
    Callback<> whenCompleted;
    std::optional<Vec2> rest;  // of an object that is punched

    float Shape(float share) const { return curve.IsEmpty() ? Apply(ease, share) : curve.At(share); }
    float LastShare() const { return backAndForth && times % 2 == 0 ? 0.0f : 1.0f; }
    bool IsRunning() const { return GetHandle().Alive(); }
    /// It may be in the middle of its own function, so it goes only with the end of the next pass.
    void End() { Retire(); }

    /// Returns whether it has reached its end.
    bool Step() {
        time += real ? Clock::RealDelta() : Clock::Delta();
        double now = time - delay;
        if (now < 0) return false;
        double rounds = seconds > 0 ? now / seconds : 1e9;
        bool last = times >= 0 && rounds >= times;
        if (last) {
            apply(Shape(LastShare()));
        } else if (seconds > 0) {
            auto round = static_cast<int64_t>(rounds);
            auto share = static_cast<float>(rounds - static_cast<double>(round));
            apply(Shape(backAndForth && round % 2 == 1 ? 1 - share : share));
        }
        return last;
    }
};

std::vector<std::unique_ptr<Tween::State>> Tween::all;

template <class T>
Tween& Tween::Set(T State::* field, T value) {
    if (state) (*state).*field = std::move(value);
    return *this;
}
Tween& Tween::With(Ease ease) { return Set(&State::ease, ease); }
Tween& Tween::With(Curve curve) { return Set(&State::curve, std::move(curve)); }
Tween& Tween::After(float delay) { return Set(&State::delay, delay); }
Tween& Tween::InRealTime(bool real) { return Set(&State::real, real); }
Tween& Tween::Loop(int times) { return Set(&State::times, times); }
Tween& Tween::BackAndForth(int times) { return Set(&State::backAndForth, true).Loop(times); }
Tween& Tween::Then(Callback<> whenCompleted) { return Set(&State::whenCompleted, std::move(whenCompleted)); }
Tween& Tween::OwnedBy(Component* owner) { return Set(&State::owned, true).Set(&State::owner, Ref<Referable>(owner)); }

bool Tween::IsRunning() const { return static_cast<bool>(state); }

void Tween::Complete() {
    State* tween = state.Get();
    if (!tween) return;
    tween->End();
    if (tween->target) tween->apply(tween->Shape(tween->LastShare()));
    tween->whenCompleted();
}

void Tween::Kill() {
    if (state) state->End();
}

Wait Tween::ToWait() const {
    return Until([tween = *this] { return !tween.IsRunning(); });
}

void Tween::RunAll() {
    size_t count = all.size();
    for (size_t i = 0; i < count; i++) {
        State& tween = *all[i];
        if (!tween.target || (tween.owned && !tween.owner)) tween.End();
        if (!tween.IsRunning()) continue;
        bool over = true;
        Log::Guard("in a tween", [&] { over = tween.Step(); });
        if (!over || !tween.IsRunning()) continue;
        tween.End();
        tween.whenCompleted();
    }
    std::erase_if(all, [](auto& tween) { return !tween->IsRunning(); });
}

void Tween::Clear() { all.clear(); }

Tween Change(Ref<Referable> target, float seconds, std::function<void(float)> apply) {
    Tween::all.push_back(std::make_unique<Tween::State>());
    Tween tween;
    tween.state = Tween::all.back().get();
    tween.state->target = target;
    tween.state->seconds = seconds;
    tween.state->apply = std::move(apply);
    return tween;
}

void KillTweens(Ref<Referable> target, bool complete) {
    for (size_t i = 0, count = Tween::all.size(); i < count; i++) {
        Tween tween;
        tween.state = Tween::all[i].get();
        if (!tween.IsRunning() || tween.state->target != target) continue;
        complete ? tween.Complete() : tween.Kill();
    }
}

Tween Every(Component* owner, float first, float interval, std::function<void()> function) {
    Tween tween = Change(owner, 1, {}).Loop();
    tween.state->apply = [=, next = Clock::Now() + first](float) mutable {
        for (; tween.IsRunning() && Clock::Now() >= next; next += std::max(interval, Clock::kPhysicsStep)) {
            Log::Guard("in a repeated call", function);
        }
    };
    return tween;
}

/// The start is read when the tween first moves, so that one after another fits together.
template <class T>
static Tween From(Ref<Object> object, float seconds, T to, T (Object::*get)() const, void (Object::*set)(T)) {
    return Change(object, seconds, [object, to, get, set, from = T(), begun = false](float share) mutable {
        if (!begun) from = (*object.*get)();
        begun = true;
        (*object.*set)(Lerp(from, to, share));
    });
}
Tween MoveTo(Ref<Object> object, Vec2 world, float seconds) {
    return From(object, seconds, world, &Object::Position, &Object::SetPosition);
}
Tween MoveLocalTo(Ref<Object> object, Vec2 local, float seconds) {
    return From(object, seconds, local, &Object::LocalPosition, &Object::SetLocalPosition);
}
Tween MoveAnchoredTo(Ref<Object> object, Vec2 place, float seconds) {
    return From(object, seconds, place, &Object::AnchoredPosition, &Object::SetAnchoredPosition);
}
Tween TurnTo(Ref<Object> object, float localDegrees, float seconds) {
    return From(object, seconds, localDegrees, &Object::LocalAngle, &Object::SetLocalAngle);
}
Tween ScaleTo(Ref<Object> object, Vec2 scale, float seconds) {
    return From(object, seconds, scale, &Object::Scale, &Object::SetScale);
}
Tween TurnBy(Ref<Object> object, float degrees, float seconds) {
    return Change(object, seconds, [object, degrees, done = 0.0f](float share) mutable {
        object->SetLocalAngle(object->LocalAngle() + degrees * (share - done));
        done = share < 1 ? share : 0;  // a loop turns on from where it is
    });
}
Tween PunchScale(Ref<Object> object, Vec2 strength, float seconds) {
    Vec2 rest = object->Scale();
    for (auto& other : Tween::all) {  // what is still swinging isn't at rest
        if (other->IsRunning() && other->target == object && other->rest) rest = *other->rest;
    }
    Tween tween = Change(object, seconds, [object, rest, strength](float share) {
        object->SetScale(rest + strength * (share < 1 ? std::sin(share * kPi) : 0.0f));
    });
    tween.state->rest = rest;
    return tween;
}

}  // namespace engine
