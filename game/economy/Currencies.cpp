#include "game/economy/Currencies.h"

#include "game/economy/PlayerLevelManager.h"
#include "game/economy/WeaponCustomization.h"
#include "game/economy/WeaponData.h"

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

void BoosterBalance::InvokeOnValueChangedEvent() {
    if (lastValue == -1) isBoosterSelected = DataManager::LoadBool(SelectedKey());
    if (lastValue != -1 && Value() < lastValue) RaiseBoosterUse();
    lastValue = Value();
}

void BoosterBalance::SetShouldUseBooster(bool shouldUse) {
    isBoosterSelected = shouldUse;
    DataManager::Save(shouldUse, SelectedKey());
}

}  // namespace Zandrel
