#include "game/economy/DynamicTierManager.h"

#include "game/economy/Database.h"
#include "game/economy/WeaponCustomization.h"
#include "game/economy/WeaponData.h"
#include "game/startup/GameInitializer.h"
#include "game/startup/Preloader.h"

namespace Zandrel {

COMPONENT(DynamicTierManager);

void DynamicTierManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    WeaponData::OnNewUnlocked.Add(this, &DynamicTierManager::OnNewWeaponUnlocked);
}

Routine DynamicTierManager::InitializeDynamicTierManager() {
    co_await Until([] { return GameInitializer::SavefileSynchronizedAndInitialized.Get(); });
    UpdateMirrorWeapon();
    taskFinished = true;
}

void DynamicTierManager::UpdateMirrorWeapon() {
    Ref<WeaponData> previous = mirrorWeapon;
    for (Ref<WeaponData> weapon : _defaultWeaponPathOrderData->Order()) {
        if (weapon->IsPowerup() || !weapon->IsUnlocked()) continue;
        if (!mirrorWeapon || weapon->RequiredPlayerLevel() > mirrorWeapon->RequiredPlayerLevel()) mirrorWeapon = weapon;
    }
    if (!mirrorWeapon) mirrorWeapon = Database::DefaultWeapon();
    if (previous && previous->Id() != mirrorWeapon->Id()) OnNewMirrorWeapon.Raise(mirrorWeapon);
}

}  // namespace Zandrel
