#include "game/collection/WeaponPathOrderData.h"

#include "game/collection/WeaponData.h"

namespace Zandrel {

ASSET(WeaponPathOrderData);

bool WeaponPathOrderData::AllPreviousWeaponsUnlocked(Ref<WeaponData> weapon) const {
    for (Ref<WeaponData> each : order) {
        if (each->Id() == weapon->Id()) return true;
        if (!each->IsUnlocked()) return false;
    }
    return true;
}

Ref<WeaponData> WeaponPathOrderData::TryGetWeaponByLevel(int level) const {
    for (Ref<WeaponData> weapon : order) {
        if (weapon->RequiredPlayerLevel() == level) return weapon;
    }
    return {};
}

}  // namespace Zandrel
