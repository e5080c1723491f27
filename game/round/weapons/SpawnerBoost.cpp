#include "game/round/weapons/SpawnerBoost.h"

#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

namespace {
int SpawnersOf(Ref<GameSceneSettings> settings) { return static_cast<int>(settings->BoxSpawnerPositions().size()); }
}  // namespace

void SpawnerBoost::Start() {
    if (originalSettings || GameManager::IsInSandbox()) return;
    Ref<GameSceneSettingsManager> layout = GameSceneSettingsManager::Instance();
    originalSettings = layout->MainGameSceneSettings();
    BoxSpawnManager::Instance()->SetSpawnerCount(SpawnersOf(originalSettings) + boxSpawnersToAdd);
    layout->ChangeGameSceneSettingsPowerupEvolution();
    BoxSpawnManager::Instance()->IncreaseActiveSpawnerCount(boxSpawnersToAdd);
    Weapon& weapon = dynamic_cast<Weapon&>(*this);
    weapon.onRemoveWeapon.Add(For(&weapon, [this] { Stop(); }));
}

void SpawnerBoost::Stop() {
    Ref<GameSceneSettings> settings = std::exchange(originalSettings, {});
    if (!settings || !BoxSpawnManager::Instance()) return;
    BoxSpawnManager::Instance()->IncreaseActiveSpawnerCount(-boxSpawnersToAdd);
    BoxSpawnManager::Instance()->SetSpawnerCount(SpawnersOf(settings));
    GameSceneSettingsManager::Instance()->ChangeGameSceneSettingsRuntime(settings);
}

}  // namespace Zandrel
