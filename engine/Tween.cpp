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

struct Tween::State {
    uint64_t number = 0;  // 0 while nobody uses it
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
};

struct Tween::Book {
    std::vector<std::unique_ptr<State>> all;
    std::vector<State*> free;
    std::vector<State*> running;  // by their start; null where one has ended during a pass
    uint64_t lastNumber = 0;

    State* Begin() {
        if (free.empty()) {
            all.push_back(std::make_unique<State>());
            free.push_back(all.back().get());
        }
        State* state = free.back();
        free.pop_back();
        state->number = ++lastNumber;
        running.push_back(state);
        return state;
    }

    void End(State* state, bool completed) {
        Callback<> done = completed ? std::move(state->whenCompleted) : Callback<>();
        *state = State();
        std::replace(running.begin(), running.end(), state, static_cast<State*>(nullptr));
        free.push_back(state);
        done();
    }

    /// The function may end its own tween, which mustn't take it away under its feet.
    static void Apply(State& tween, float share) {
        uint64_t number = tween.number;
        std::function<void(float)> apply = std::move(tween.apply);
        if (apply) apply(share);
        if (tween.number == number) tween.apply = std::move(apply);
    }

    /// Returns whether the tween has reached its end.
    static bool Step(State& tween) {
        tween.time += tween.real ? Clock::RealDelta() : Clock::Delta();
        double time = tween.time - tween.delay;
        if (time < 0) return false;
        double rounds = tween.seconds > 0 ? time / tween.seconds : 1e9;
        if (tween.times >= 0 && rounds >= tween.times) {
            Apply(tween, tween.Shape(tween.LastShare()));
            return true;
        }
        if (tween.seconds <= 0) return false;
        auto round = static_cast<int64_t>(rounds);
        auto share = static_cast<float>(rounds - static_cast<double>(round));
        Apply(tween, tween.Shape(tween.backAndForth && round % 2 == 1 ? 1 - share : share));
        return false;
    }
};

Tween::Book& Tween::AllStates() {
    static Book book;
    return book;
}

Tween::State* Tween::Running() const { return state && state->number == number ? state : nullptr; }

template <class T>
Tween& Tween::Set(T State::* field, T value) {
    if (State* tween = Running()) tween->*field = std::move(value);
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

bool Tween::IsRunning() const { return Running(); }

void Tween::Complete() {
    State* tween = Running();
    if (!tween) return;
    if (tween->target) Book::Apply(*tween, tween->Shape(tween->LastShare()));
    if (Running()) AllStates().End(tween, true);
}

void Tween::Kill() {
    if (State* tween = Running()) AllStates().End(tween, false);
}

Wait Tween::ToWait() const {
    return Until([tween = *this] { return !tween.IsRunning(); });
}

void Tween::RunAll() {
    Book& book = AllStates();
    size_t count = book.running.size();
    for (size_t i = 0; i < count; i++) {
        State* state = book.running[i];
        if (!state) continue;
        uint64_t number = state->number;
        bool over = !state->target || (state->owned && !state->owner);
        if (over) {
            state->whenCompleted = {};
        } else {
            over = true;
            Log::Guard("in a tween", [&] { over = Book::Step(*state); });
        }
        if (over && state->number == number) book.End(state, true);
    }
    std::erase(book.running, nullptr);
}

void Tween::Clear() {
    Book& book = AllStates();
    for (size_t i = 0; i < book.running.size(); i++) {
        if (State* state = book.running[i]) book.End(state, false);
    }
    book.running.clear();
}

Tween Change(Ref<Referable> target, float seconds, std::function<void(float)> apply) {
    Tween tween;
    tween.state = Tween::AllStates().Begin();
    tween.number = tween.state->number;
    tween.state->target = target;
    tween.state->seconds = seconds;
    tween.state->apply = std::move(apply);
    return tween;
}

void KillTweens(Ref<Referable> target, bool complete) {
    Tween::Book& book = Tween::AllStates();
    size_t count = book.running.size();
    for (size_t i = 0; i < count; i++) {
        Tween::State* state = book.running[i];
        if (!state || state->target != target) continue;
        Tween tween;
        tween.state = state;
        tween.number = state->number;
        complete ? tween.Complete() : tween.Kill();
    }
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
    for (Tween::State* other : Tween::AllStates().running) {  // what is still swinging isn't at rest
        if (other && other->target == object && other->rest) rest = *other->rest;
    }
    Tween tween = Change(object, seconds, [object, rest, strength](float share) {
        object->SetScale(rest + strength * (share < 1 ? std::sin(share * kPi) : 0.0f));
    });
    tween.state->rest = rest;
    return tween;
}

}  // namespace engine
