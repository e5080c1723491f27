#include "game/collection/SpawnPowerupAfterPurchaseManager.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/AppState.h"

namespace Zandrel {

COMPONENT(SpawnPowerupAfterPurchaseManager);

void SpawnPowerupAfterPurchaseManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) AppState::OnAppStateLoaded.Add(this, &SpawnPowerupAfterPurchaseManager::OnAppStateLoaded);
}

void SpawnPowerupAfterPurchaseManager::OnAppStateLoaded() {
    std::string id = DataManager::LoadString(DataManagerKeys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID);
    if (id.empty()) return;
    const auto& weapons = Database::GetAllWeaponCustomizations();
    auto found = std::find_if(weapons.begin(), weapons.end(), [&](auto& weapon) { return weapon->Id() == id; });
    Arm(found == weapons.end() ? Ref<WeaponCustomization>() : *found);
}

void SpawnPowerupAfterPurchaseManager::SetPowerup(Ref<WeaponCustomization> weapon) {
    Arm(weapon);
    DataManager::Save(weapon->Id(), DataManagerKeys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID);
}

void SpawnPowerupAfterPurchaseManager::Arm(Ref<WeaponCustomization> weapon) {
    recentlyPurchased = weapon;
    powerupCollectedEvent->UnregisterListener(this, &SpawnPowerupAfterPurchaseManager::OnPowerupCollected);
    powerupCollectedEvent->RegisterListener(this, &SpawnPowerupAfterPurchaseManager::OnPowerupCollected);
}

void SpawnPowerupAfterPurchaseManager::OnPowerupCollected(int) {
    powerupCollectedEvent->UnregisterListener(this, &SpawnPowerupAfterPurchaseManager::OnPowerupCollected);
    recentlyPurchased = {};
    DataManager::Save("", DataManagerKeys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID);
    onPowerupCollected.Raise();
}

}  // namespace Zandrel
