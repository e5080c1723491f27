#include "game/collection/balances/GoldManager.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"

namespace Zandrel {

COMPONENT(GoldManager);

void GoldManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) PlayerLevelManager::OnLevelUp.Add(this, &GoldManager::OnLevelUp);
}

void GoldManager::OnLevelUp() {
    int level = PlayerLevelManager::Instance()->CurrentLevel();
    if (level > grantEnoughGoldUntilLevel) return;
    Ref<WeaponData> weapon = defaultWeaponOrderData->TryGetWeaponByLevel(level);
    if (!weapon) return;
    int price = weapon->WeaponCustomizations().at(0)->ItemPrice();
    if (Value() < price) AddValue(price - Value(), true);
}

}  // namespace Zandrel
