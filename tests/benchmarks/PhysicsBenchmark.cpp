#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

Ref<Body> Make(Vec2 position, CollisionGroup group, float size = 1.39f) {
    Ref<Object> object = World::Create("box");
    World::Create("shadow", object);
    World::Create("icon", object);
    object->SetPosition(position);
    Ref<Body> body = object->Add<Body>();
    object->Add<Collider>()->SetBox({size, size}, group);
    return body;
}

/// Boxes in the air with twenty shots among them, thrown again when they have fallen: a very busy round.
void Round(benchmark::State& state) {
    Host host;
    Random::Seed(1);
    std::vector<Ref<Body>> boxes, shots;
    for (int i = 0; i < state.range(0); i++) boxes.push_back(Make({Random::Float(-8, 8), 0}, CollisionGroup::Boxes));
    for (int i = 0; i < 20; i++) {
        shots.push_back(Make({Random::Float(-8, 8), -5}, CollisionGroup::Shots, 0.2f));
        shots.back()->object->Find<Collider>()->SetTrigger(true);
        shots.back()->SetGravityScale(0);
        shots.back()->SetVelocity({0, 24});
    }
    for (auto _ : state) {
        for (Ref<Body> body : boxes) {
            if (body->object->Position().y >= 0) continue;
            body->object->SetPosition({Random::Float(-8, 8), 0});
            body->SetVelocity({0, Random::Float(5, 9)});
        }
        for (Ref<Body> body : shots) {
            if (body->object->Position().y > 5) body->object->SetPosition({Random::Float(-8, 8), -5});
        }
        Clock::BeginFrame(1 / 120.0);
        Physics::RunSteps();
    }
}
BENCHMARK(Round)->Arg(20)->Arg(200)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// All of them in one heap on the ground, pushing each other.
void Heap(benchmark::State& state) {
    Host host;
    Ref<Object> ground = World::Create("ground");
    ground->Add<Collider>()->SetBox({60, 1}, CollisionGroup::Others);
    for (int i = 0; i < state.range(0); i++) Make({i % 20 * 1.5f - 15, 2 + i / 20 * 1.5f}, CollisionGroup::Others);
    host.Run(1);
    for (auto _ : state) {
        Clock::BeginFrame(1 / 120.0);
        Physics::RunSteps();
    }
}
BENCHMARK(Heap)->Arg(200)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// One ray through a full round.
void Ray(benchmark::State& state) {
    Host host;
    for (int i = 0; i < state.range(0); i++) Make({i * 0.1f, i * 0.07f}, CollisionGroup::Boxes);
    for (auto _ : state) benchmark::DoNotOptimize(Physics::Ray({0, 0}, {1, 0.2f}));
}
BENCHMARK(Ray)->Arg(20)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
