#include "game/round/GameSceneSettings.h"

#include "engine/Renderer.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(ScalingManager);
ASSET(GameSceneSettings);

namespace {
constexpr float kTabletRatio = 1.5f;  // width to height, and everything narrower
}

ScalingManager::Mode ScalingManager::ModeOfWindow() {
    float ratio = static_cast<float>(Renderer::Width()) / static_cast<float>(Renderer::Height());
    return ratio <= kTabletRatio ? Mode::iPad : Mode::Normal;
}

void ScalingManager::OnFrame() {
    Mode mode = ModeOfWindow();
    if (mode == SelectedMode) return;
    SelectedMode = mode;
    Ref<GameSceneSettingsManager> layout = GameSceneSettingsManager::Instance();
    if (layout) layout->ChangeGameSceneSettingsRuntime(layout->MainGameSceneSettings());
}

}  // namespace Zandrel
