#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

/// Does nothing each frame, as most components do most of the time.
class Idle : public Component {
public:
    int frames = 0;

protected:
    void OnFrame() override { frames++; }
    EDITOR_FIELDS(Idle, Component)
};
COMPONENT(Idle);

void CreatedAndDestroyed(benchmark::State& state) {
    Host host;
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); i++) World::Destroy(World::Create("object"));
        host.Frame();
    }
}
BENCHMARK(CreatedAndDestroyed)->Arg(10000)->Unit(benchmark::kMillisecond);

void Resting(benchmark::State& state) {
    Host host;
    for (int i = 0; i < state.range(0); i++) World::Create("object");
    for (auto _ : state) host.Frame();
}
BENCHMARK(Resting)->Arg(100000)->Unit(benchmark::kMicrosecond);

void CalledEachFrame(benchmark::State& state) {
    Host host;
    for (int i = 0; i < state.range(0); i++) World::Create("object")->Add<Idle>();
    for (auto _ : state) host.Frame();
}
BENCHMARK(CalledEachFrame)->Arg(10000)->Unit(benchmark::kMicrosecond);

Routine Forever(Component&) {
    while (true) co_await NextFrame();
}
void Routines(benchmark::State& state) {
    Host host;
    Ref<Idle> owner = World::Create("object")->Add<Idle>();
    for (int i = 0; i < state.range(0); i++) Forever(*owner);
    for (auto _ : state) host.Frame();
}
BENCHMARK(Routines)->Arg(1000)->Unit(benchmark::kMicrosecond);

void Tweens(benchmark::State& state) {
    constexpr float kForever = 1e6f;
    Host host;
    for (int i = 0; i < state.range(0); i++) MoveLocalTo(World::Create("object"), {10, 10}, kForever);
    for (auto _ : state) host.Frame();
}
BENCHMARK(Tweens)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
