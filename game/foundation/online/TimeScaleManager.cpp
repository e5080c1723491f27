#include "game/foundation/online/TimeScaleManager.h"

#include "game/foundation/sound/AudioManager.h"
#include "services/GameTime.h"

namespace Zandrel {
namespace {
PerRun<int> freezes = 0;
}  // namespace

void TimeScaleManager::FreezeApp() {
    services::GameTime::Hold();
    if (++*freezes == 1) Sounds()->PauseAllSounds(SoundsManager::Silence::FrozenApp);
}

void TimeScaleManager::ContinueApp() {
    services::GameTime::Release();
    if (freezes == 0 || --*freezes == 0) Sounds()->ContinueAllSounds(SoundsManager::Silence::FrozenApp);
}

}  // namespace Zandrel
