#include "game/foundation/online/TimeScaleManager.h"

#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {
namespace {
PerRun<float> defaultTimeScale = 1.0f;
PerRun<int> freezes = 0;
}  // namespace

void TimeScaleManager::FreezeApp() {
    if (++freezes > 1) return;
    defaultTimeScale = Clock::TimeScale();
    Clock::SetTimeScale(0);
    Sounds()->PauseAllSounds();
}

void TimeScaleManager::ContinueApp() {
    if (freezes > 0 && --freezes > 0) return;
    Clock::SetTimeScale(defaultTimeScale);
    Sounds()->ContinueAllSounds();
}

}  // namespace Zandrel
