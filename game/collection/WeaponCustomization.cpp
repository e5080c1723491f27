#include "game/collection/WeaponCustomization.h"

#include "game/collection/LimitedEventData.h"
#include "game/collection/ProductsIAP.h"
#include "game/collection/WeaponData.h"

namespace Zandrel {

ASSET(WeaponCustomization);
ASSET(WeaponCustomizable);

Ref<WeaponData> WeaponCustomization::GetWeaponData() const { return weaponCustomizable->GetWeaponData(); }
Ref<Customizable> WeaponCustomization::GetCustomizable() const { return weaponCustomizable; }
bool WeaponCustomization::IsSelected() const { return IsUpgradeSelected() && GetWeaponData()->IsSelected(); }
int WeaponCustomization::RequiredPlayerLevel() const { return GetWeaponData()->RequiredPlayerLevel(); }

bool WeaponCustomization::CanBuyUnlockable() const {
    Ref<Customization> before = weaponCustomizable->GetCustomizationBefore(const_cast<WeaponCustomization*>(this));
    return before && before->IsUnlocked();
}

Ref<AdvancedUnlockable> WeaponCustomizable::BelongsTo() const { return weaponData; }

}  // namespace Zandrel
