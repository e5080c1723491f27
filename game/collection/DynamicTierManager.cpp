#include "game/collection/DynamicTierManager.h"

#include "game/collection/Database.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Preloader.h"

namespace Zandrel {

COMPONENT(DynamicTierManager);

void DynamicTierManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    WeaponData::OnNewUnlocked.Add(this, &DynamicTierManager::OnNewWeaponUnlocked);
}

Routine DynamicTierManager::InitializeDynamicTierManager() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    Finish();
}

void DynamicTierManager::Finish() {
    UpdateMirrorWeapon();
    taskFinished = true;
}

void DynamicTierManager::UpdateMirrorWeapon() {
    for (Ref<WeaponData> weapon : _defaultWeaponPathOrderData->Order()) {
        bool isCopycat = weapon->Tier()->TierType() == TierData::Type::Dynamic;
        if (isCopycat || weapon->IsPowerup() || !weapon->IsUnlocked()) continue;
        if (!mirrorWeapon || weapon->RequiredPlayerLevel() > mirrorWeapon->RequiredPlayerLevel()) mirrorWeapon = weapon;
    }
    if (!mirrorWeapon) mirrorWeapon = Database::DefaultWeapon();
}

}  // namespace Zandrel
