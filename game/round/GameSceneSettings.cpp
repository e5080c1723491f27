#include "game/round/GameSceneSettings.h"

#include "engine/Renderer.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(ScalingManager);
ASSET(GameSceneSettings);
COMPONENT(GameSceneSettingsManager);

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

Ref<GameSceneSettings> GameSceneSettingsManager::GetSettingsForBoxAmount(int boxAmount) const {
    bool evolved = GameManager::ActiveGamemode == Gamemode::Sandbox && evolvedMinigunCount > 0;
    for (const BoxAmountSetting& each : evolved ? minigunEvolvedBoxAmountSettings : boxAmountSettings) {
        if (each.boxAmount == boxAmount) return each.settings;
    }
    return mainGameSceneSettings;
}

void GameSceneSettingsManager::ChangeGameSceneSettingsRuntime(Ref<GameSceneSettings> settings) {
    mainGameSceneSettings = settings;
    onNewGameSceneSettings.Raise(settings);
}

}  // namespace Zandrel
