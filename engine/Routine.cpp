#include "engine/Routine.h"

#include <array>

#include "engine/Clock.h"
#include "engine/Object.h"

namespace engine {

/// By their start; null where one has ended during a pass.
static std::vector<Routine::promise_type*> running;

bool Routine::IsRunning() const { return state && !state->ended; }

void Routine::Stop() {
    if (IsRunning()) Stop(*state);
}

void Routine::Stop(promise_type& routine) {
    routine.ended = true;
    if (!routine.executing) End(routine);
}

void Routine::End(promise_type& routine) {
    std::replace(running.begin(), running.end(), &routine, static_cast<promise_type*>(nullptr));
    if (routine.owner) routine.owner->routines--;
    std::coroutine_handle<promise_type>::from_promise(routine).destroy();
}

void Routine::RunAll() {
    size_t count = running.size();  // those that start now wait until the next frame
    for (size_t i = 0; i < count; i++) {
        Ref<promise_type> routine = running[i];
        if (!routine || routine->executing) continue;
        if (!routine->ended) {
            if (routine->since == Clock::RealNow()) continue;                   // in this frame
            std::function<bool()> isOver = std::exchange(routine->isOver, {});  // it may end its own routine
            bool over = true;
            Log::Guard("in the condition of a routine", [&] { over = !isOver || isOver(); });
            if (!routine) continue;
            if (!over) {
                routine->isOver = std::move(isOver);
                continue;
            }
            routine->executing = true;
            std::coroutine_handle<promise_type>::from_promise(*routine).resume();
            routine->executing = false;
        }
        if (routine->ended) End(*routine);
    }
    std::erase(running, nullptr);
}

void Routine::StopAllOf(Component& component) {
    for (size_t i = 0; i < running.size() && component.routines > 0; i++) {
        if (running[i] && running[i]->owner.GetHandle() == component.GetHandle()) Stop(*running[i]);
    }
}

void Routine::Clear() {
    for (size_t i = 0; i < running.size(); i++) {
        if (running[i]) End(*running[i]);
    }
    running.clear();
}

// --- coroutines

Routine::promise_type::promise_type(Component* component) : owner(component) {
    ended = !component->object || !component->object->IsActiveInHierarchy();
    if (ended) {
        Log::Warning("no routine starts on an inactive object: " +
                     (component->object ? component->object->Path() : ""));
    } else {
        component->routines++;
        running.push_back(this);
    }
}

Routine Routine::promise_type::get_return_object() {
    Routine routine;
    routine.state = this;
    return routine;
}

std::suspend_always Routine::promise_type::final_suspend() noexcept {
    executing = false;
    ended = true;
    return {};
}

void Routine::promise_type::unhandled_exception() const { Log::CurrentException("in a routine"); }

namespace {
constexpr size_t kFrameStep = 64;
constexpr size_t kFrameSizes = 64;  // larger frames come from the heap
struct FreeFrames : std::array<std::vector<void*>, kFrameSizes> {
    ~FreeFrames() {
        for (auto& frames : *this) {
            for (void* frame : frames) ::operator delete(frame);
        }
    }
} freeFrames;
}  // namespace

void* Routine::promise_type::operator new(size_t size) {
    size_t step = (size + kFrameStep - 1) / kFrameStep;
    if (step >= kFrameSizes || freeFrames[step].empty()) return ::operator new(step * kFrameStep);
    void* frame = freeFrames[step].back();
    freeFrames[step].pop_back();
    return frame;
}

void Routine::promise_type::operator delete(void* frame, size_t size) {
    size_t step = (size + kFrameStep - 1) / kFrameStep;
    if (step >= kFrameSizes) return ::operator delete(frame);
    freeFrames[step].push_back(frame);
}

// --- waits

void Wait::await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routine::promise_type& state = routine.promise();
    state.isOver = std::move(isOver);
    state.since = Clock::RealNow();
    state.executing = false;
}

Wait NextFrame() { return {nullptr}; }
Wait Seconds(float gameSeconds) {
    return {[end = Clock::Now() + gameSeconds] { return Clock::Now() >= end; }};
}
Wait RealSeconds(float seconds) {
    return {[end = Clock::RealNow() + seconds] { return Clock::RealNow() >= end; }};
}
Wait Until(std::function<bool()> condition) { return {std::move(condition)}; }
Wait UntilOr(std::function<bool()> condition, float realSeconds) {
    return {[condition = std::move(condition), end = Clock::RealNow() + realSeconds] {
        return condition() || Clock::RealNow() >= end;
    }};
}
Wait UntilEnded(Routine routine) {
    return {[routine] { return !routine.IsRunning(); }};
}

namespace {
struct Delayed {
    std::function<void()> call;
};
Routine CallAfter(Component& /*owner*/, Wait wait, Delayed function) {
    co_await wait;
    function.call();
}
}  // namespace

Routine After(Component* owner, float gameSeconds, std::function<void()> function) {
    return CallAfter(*owner, Seconds(gameSeconds), {std::move(function)});
}
Routine AfterReal(Component* owner, float seconds, std::function<void()> function) {
    return CallAfter(*owner, RealSeconds(seconds), {std::move(function)});
}

}  // namespace engine
