#include "engine/Routine.h"

#include <array>
#include <new>

#include "engine/Clock.h"
#include "engine/Object.h"

namespace engine {

struct Routine::State {
    uint64_t number = 0;  // 0 while nobody uses it
    Ref<Component> owner;
    std::function<bool()> isOver;
    double since = 0;                          // by the real clock: when it began to wait
    std::coroutine_handle<promise_type> body;  // either a coroutine ...
    std::function<void()> call;                // ... or a function to be called once
    bool executing = false;                    // inside its own code, where it can't be taken down
    bool stopped = false;
};

struct Routine::Book {
    std::vector<std::unique_ptr<State>> all;
    std::vector<State*> free;
    std::vector<State*> running;  // by their start; null where one has ended during a pass
    uint64_t lastNumber = 0;

    State* Begin(Component* owner) {
        if (free.empty()) {
            all.push_back(std::make_unique<State>());
            free.push_back(all.back().get());
        }
        State* state = free.back();
        free.pop_back();
        state->number = ++lastNumber;
        state->owner = owner;
        owner->routines++;
        running.push_back(state);
        return state;
    }

    void End(State* state) {
        if (Component* owner = state->owner.Get()) owner->routines--;
        std::coroutine_handle<promise_type> body = state->body;
        *state = State();
        for (State*& each : running) {
            if (each == state) each = nullptr;
        }
        free.push_back(state);
        if (body) body.destroy();
    }
};

Routine::Book& Routine::AllStates() {
    static Book book;
    return book;
}

bool Routine::IsRunning() const { return state && state->number == number && !state->stopped; }

void Routine::Stop() {
    if (!IsRunning()) return;
    if (state->executing) {
        state->stopped = true;
    } else {
        AllStates().End(state);
    }
}

void Routine::RunAll() {
    Book& book = AllStates();
    size_t count = book.running.size();  // those that start now wait until the next frame
    for (size_t i = 0; i < count; i++) {
        State* state = book.running[i];
        if (!state || state->executing) continue;
        if (state->stopped) {
            book.End(state);
            continue;
        }
        if (state->since == Clock::RealNow()) continue;  // in this frame
        uint64_t number = state->number;
        std::function<bool()> isOver = std::move(state->isOver);  // it may end its own routine
        bool over = true;
        Log::Guard("in the condition of a routine", [&] { over = !isOver || isOver(); });
        if (state->number != number) continue;
        if (!over) {
            state->isOver = std::move(isOver);
            continue;
        }
        state->executing = true;
        if (state->body) {
            state->body.resume();
        } else {
            Log::Guard("in a delayed call", state->call);
        }
        state->executing = false;
        if (!state->body || state->stopped) book.End(state);
    }
    std::erase(book.running, nullptr);
}

void Routine::StopAllOf(Component& component) {
    if (component.routines == 0) return;
    Book& book = AllStates();
    for (size_t i = 0; i < book.running.size(); i++) {
        State* state = book.running[i];
        if (!state || state->owner.GetHandle() != component.GetHandle()) continue;
        if (state->executing) {
            state->stopped = true;
        } else {
            book.End(state);
        }
    }
}

void Routine::Clear() {
    Book& book = AllStates();
    for (size_t i = 0; i < book.running.size(); i++) {
        if (book.running[i]) book.End(book.running[i]);
    }
    book.running.clear();
}

Routine Routine::Call(Component* owner, const Wait& wait, std::function<void()> function) {
    Routine routine;
    if (!owner->object || !owner->object->IsActiveInHierarchy()) {
        Log::Warning("no delayed call on an inactive object: " + (owner->object ? owner->object->Path() : ""));
        return routine;
    }
    routine.state = AllStates().Begin(owner);
    routine.number = routine.state->number;
    routine.state->isOver = wait.isOver;
    routine.state->since = Clock::RealNow();
    routine.state->call = std::move(function);
    return routine;
}

// --- coroutines

Routine::promise_type::promise_type(Component* owner) {
    if (!owner->object || !owner->object->IsActiveInHierarchy()) {
        Log::Warning("no routine starts on an inactive object: " + (owner->object ? owner->object->Path() : ""));
        return;
    }
    routine.state = AllStates().Begin(owner);
    routine.number = routine.state->number;
    routine.state->executing = true;
}

Routine Routine::promise_type::get_return_object() {
    if (routine.state) routine.state->body = std::coroutine_handle<promise_type>::from_promise(*this);
    return routine;
}

std::suspend_always Routine::promise_type::final_suspend() const noexcept {
    routine.state->executing = false;
    routine.state->stopped = true;  // taken down by the next pass at the latest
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
    Routine::State* state = routine.promise().routine.state;
    state->isOver = std::move(isOver);
    state->since = Clock::RealNow();
    state->executing = false;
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

Routine After(Component* owner, float gameSeconds, std::function<void()> function) {
    return Routine::Call(owner, Seconds(gameSeconds), std::move(function));
}
Routine AfterReal(Component* owner, float seconds, std::function<void()> function) {
    return Routine::Call(owner, RealSeconds(seconds), std::move(function));
}

// --- repeated calls

std::vector<std::shared_ptr<Repeater::Repeated>>& Repeater::All() {
    static std::vector<std::shared_ptr<Repeated>> all;
    return all;
}

void Repeater::RunAll() {
    size_t count = All().size();
    for (size_t i = 0; i < count; i++) {
        std::shared_ptr<Repeated> call = All()[i];
        while (call->owner && !call->stopped && Clock::Now() >= call->next) {
            call->next += std::max(call->interval, Clock::kPhysicsStep);
            Log::Guard("in a repeated call", call->function);
        }
    }
    std::erase_if(All(), [](auto& call) { return !call->owner || call->stopped; });
}

void Repeater::Clear() { All().clear(); }

Repeater Every(Component* owner, float first, float interval, std::function<void()> function) {
    Repeater repeater;
    repeater.call = std::make_shared<Repeater::Repeated>(
        Repeater::Repeated{owner, Clock::Now() + first, interval, std::move(function)});
    Repeater::All().push_back(repeater.call);
    return repeater;
}

}  // namespace engine
