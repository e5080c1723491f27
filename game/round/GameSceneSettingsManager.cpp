#include "game/round/GameSceneSettingsManager.h"

#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(GameSceneSettingsManager);

Ref<GameSceneSettings> GameSceneSettingsManager::GetSettingsForBoxAmount(int boxAmount) const {
    bool evolved = GameManager::IsInSandbox() && evolvedMinigunCount > 0;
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
