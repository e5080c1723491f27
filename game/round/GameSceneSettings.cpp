#include "game/round/GameSceneSettings.h"

#include "engine/Renderer.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(ScalingManager);
ASSET(GameSceneSettings);

void ScalingManager::Measure() {
    constexpr float kTabletRatio = 1.5f;  // width to height, and everything narrower
    constexpr float kWideLayout = 16 / 9.0f, kTabletLayout = 4 / 3.0f;
    float ratio = static_cast<float>(Renderer::Width()) / static_cast<float>(Renderer::Height());
    SelectedMode = ratio <= kTabletRatio ? Mode::iPad : Mode::Normal;
    ShownWidth = std::min(1.0f, ratio / (SelectedMode == Mode::iPad ? kTabletLayout : kWideLayout));
}

void ScalingManager::OnFrame() {
    Mode mode = SelectedMode;
    float width = ShownWidth;
    Measure();
    if (mode == SelectedMode && width == ShownWidth) return;
    Ref<GameSceneSettingsManager> layout = GameSceneSettingsManager::Instance();
    if (layout) layout->ChangeGameSceneSettingsRuntime(layout->MainGameSceneSettings());
}

}  // namespace Zandrel
