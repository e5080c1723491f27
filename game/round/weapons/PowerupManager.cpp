#include "game/round/weapons/PowerupManager.h"

#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/CameraZoom.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/PopupManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(PowerupManager);

namespace {
constexpr float kZoomSeconds = 0.2f, kAfterglow = 0.5f;
}  // namespace

void PowerupManager::OnCreated() {
    Singleton::OnCreated();
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &PowerupManager::ApplyGameSceneSettings);
}

void PowerupManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    powerupStartedZoom = settings->PowerupStartedZoom();
}

bool PowerupManager::IsPowerupActiveDebounced() {
    Ref<PowerupManager> manager = Instance();
    return manager && (manager->activePowerup || manager->powerupEndedDebouncedRoutine.IsRunning());
}

void PowerupManager::PowerupStarted(Ref<Powerup> powerup, bool destroyAllBoxes) {
    activePowerup = powerup;
    willEndPowerup = false;  // set by a late miss, when the last one had gone already
    CameraZoom::Instance()->ShortZoom(powerupStartedZoom, kZoomSeconds);
    if (destroyAllBoxes && !GameManager::IsInComboMode()) {
        BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::PowerupStart);
    }
    DataManager::Save(DataManager::LoadInt(DataManagerKeys::TOTAL_POWERUPS_COLLECTED) + 1,
                      DataManagerKeys::TOTAL_POWERUPS_COLLECTED);
    onPowerupStarted.Raise();
}

void PowerupManager::WillEndPowerup(bool showPowerupEndedPopup) {
    if (std::exchange(willEndPowerup, true)) return;
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::PowerupEnd);
    WeaponManager::Instance()->SwitchToDefault();
    Sounds()->PlayAudioClip(powerupEndSound);
    if (showPowerupEndedPopup) PopupManager::Instance()->CreatePopup(powerupEndedPopup, {});
    powerupEndedDebouncedRoutine = ExtensionMethods::CallAfterDelay(this, [] {}, kAfterglow);
    onWillEndPowerup.Raise();
}

void PowerupManager::FireWillEndEffects() {
    if (std::exchange(willEndPowerup, true)) return;
    activePowerup = {};
    onWillEndPowerup.Raise();
}

void PowerupManager::PowerupEnded() {
    willEndPowerup = false;
    activePowerup = {};
    onPowerupEnded.Raise();
}

}  // namespace Zandrel
