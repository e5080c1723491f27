#include "game/collection/Database.h"

#include "game/collection/BackgroundData.h"
#include "game/collection/BoxData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"

namespace Zandrel {

COMPONENT(Database);

void Database::OnCreated() {
    PrivateSingletonDDOL::OnCreated();
    for (Ref<WeaponData> weapon : weaponData) {
        const auto& looks = weapon->GetWeaponCustomizable()->WeaponCustomizations();
        weaponCustomizations.insert(weaponCustomizations.end(), looks.begin(), looks.end());
    }
}

std::vector<Ref<WeaponData>> Database::GetVisibleWeapons() {
    std::vector<Ref<WeaponData>> weapons = GetAllWeaponData();
    std::erase_if(weapons, [](Ref<WeaponData> weapon) { return !weapon->IsVisibleForPlayer(); });
    auto order = [](Ref<WeaponData> weapon) {
        return std::pair(weapon->Tier()->SortOrder(), weapon->InventorySortPriority());
    };
    std::stable_sort(weapons.begin(), weapons.end(), [&](auto a, auto b) { return order(a) < order(b); });
    return weapons;
}

std::vector<Ref<BoxData>> Database::GetBoxesByTier() {
    std::vector<Ref<BoxData>> boxes = GetAllBoxData();
    std::stable_sort(boxes.begin(), boxes.end(),
                     [](auto a, auto b) { return a->Tier()->SortOrder() < b->Tier()->SortOrder(); });
    return boxes;
}

}  // namespace Zandrel
