#pragma once

#include "game/round/GameSceneSettings.h"

namespace Zandrel {

/// Knows which layout is in force and tells everybody when that changes.
class GameSceneSettingsManager : public Singleton<GameSceneSettingsManager> {
public:
    struct BoxAmountSetting {
        int boxAmount = 0;
        Ref<GameSceneSettings> settings;
        RECORD_FIELDS(BoxAmountSetting, boxAmount, settings)
    };
    static inline StaticEvent<Ref<GameSceneSettings>> onNewGameSceneSettings;

    Ref<GameSceneSettings> MainGameSceneSettings() const { return mainGameSceneSettings; }
    const std::vector<BoxAmountSetting>& BoxAmountSettings() const { return boxAmountSettings; }
    Ref<GameSceneSettings> GetSettingsForBoxAmount(int boxAmount) const;
    void ChangeGameSceneSettingsRuntime(Ref<GameSceneSettings> settings);
    void ChangeGameSceneSettingsRuntime(int boxAmount) {
        ChangeGameSceneSettingsRuntime(GetSettingsForBoxAmount(boxAmount));
    }
    void ChangeGameSceneSettingsPowerupEvolution() { ChangeGameSceneSettingsRuntime(powerupEvolutionSceneSettings); }
    /// In the sandbox an evolved minigun needs more room.
    void OnMinigunEvolutionChanged(bool evolved) { evolvedMinigunCount += evolved ? 1 : -1; }

private:
    Ref<GameSceneSettings> mainGameSceneSettings, powerupEvolutionSceneSettings;
    std::vector<BoxAmountSetting> boxAmountSettings, minigunEvolvedBoxAmountSettings;
    EDITOR_FIELDS(GameSceneSettingsManager, Singleton<GameSceneSettingsManager>, mainGameSceneSettings,
                  powerupEvolutionSceneSettings, boxAmountSettings, minigunEvolvedBoxAmountSettings)

    int evolvedMinigunCount = 0;
};

}  // namespace Zandrel
