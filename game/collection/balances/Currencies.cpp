#include "game/collection/balances/Currencies.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/collection/balances/PlayerLevelManager.h"

namespace Zandrel {

COMPONENT(GoldManager);
COMPONENT(AbilityTokenManager);
COMPONENT(EventCurrencyManager);
COMPONENT(EvolutionTokenManager);
COMPONENT(LevelTicketManager);
COMPONENT(RespawnKeyManager);
COMPONENT(BoosterBalance);
COMPONENT(BlackBusterManager);
COMPONENT(ComboLordManager);
COMPONENT(LuckyOneManager);

void GoldManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) PlayerLevelManager::OnLevelUp.Add(this, &GoldManager::OnLevelUp);
}

void GoldManager::OnLevelUp() {
    int level = PlayerLevelManager::Instance()->CurrentLevel();
    if (level > grantEnoughGoldUntilLevel) return;
    Ref<WeaponData> weapon = defaultWeaponOrderData->TryGetWeaponByLevel(level);
    if (!weapon) return;
    int price = weapon->WeaponCustomizations().front()->ItemPrice();
    if (Value() < price) AddValue(price - Value(), true);
}

void BoosterBalance::OnLoaded() {
    isBoosterSelected = DataManager::LoadBool(SelectedKey());
    lastValue = Value();
}

void BoosterBalance::InvokeOnValueChangedEvent() {
    bool used = Value() < lastValue;
    lastValue = Value();
    if (used) RaiseBoosterUse();
}

void BoosterBalance::SetShouldUseBooster(bool shouldUse) {
    isBoosterSelected = shouldUse;
    DataManager::Save(shouldUse, SelectedKey());
}

}  // namespace Zandrel
