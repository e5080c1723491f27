#include "services/GameTime.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"

namespace services {
namespace {
engine::PerRun<float> usualScale = 1.0f;
engine::PerRun<int> holds = 0;
}  // namespace

void GameTime::Hold() {
    if (++*holds > 1) return;
    usualScale = engine::Clock::TimeScale();
    engine::Clock::SetTimeScale(0);
}

void GameTime::Release() {
    if (holds > 0 && --*holds > 0) return;
    engine::Clock::SetTimeScale(usualScale);
}

}  // namespace services
