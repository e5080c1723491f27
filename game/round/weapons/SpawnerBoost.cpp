#include "game/round/weapons/SpawnerBoost.h"

#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

namespace {
int SpawnersOf(Ref<GameSceneSettings> settings) { return static_cast<int>(settings->BoxSpawnerPositions().size()); }
}  // namespace

void SpawnerBoost::Start(int spawnersToAdd) {
    if (originalSettings || GameManager::ActiveGamemode == Gamemode::Sandbox) return;
    Ref<GameSceneSettingsManager> layout = GameSceneSettingsManager::Instance();
    originalSettings = layout->MainGameSceneSettings();
    added = spawnersToAdd;
    BoxSpawnManager::Instance()->SetSpawnerCount(SpawnersOf(originalSettings) + added);
    layout->ChangeGameSceneSettingsPowerupEvolution();
    BoxSpawnManager::Instance()->IncreaseActiveSpawnerCount(added);
    weapon.onRemoveWeapon.Add(For(&weapon, [this] { Stop(); }));
}

void SpawnerBoost::Stop() {
    Ref<GameSceneSettings> settings = std::exchange(originalSettings, {});
    if (!settings || !BoxSpawnManager::Instance()) return;
    BoxSpawnManager::Instance()->IncreaseActiveSpawnerCount(-added);
    BoxSpawnManager::Instance()->SetSpawnerCount(SpawnersOf(settings));
    GameSceneSettingsManager::Instance()->ChangeGameSceneSettingsRuntime(settings);
}

}  // namespace Zandrel
