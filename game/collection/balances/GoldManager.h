#pragma once

#include "game/collection/balances/CurrencyManager.h"

namespace Zandrel {

class WeaponPathOrderData;

/// Gold. A level-up on the way of a new player tops it up to the price of the weapon that has just been reached.
class GoldManager : public CurrencyManager<GoldManager> {
public:
    RewardType GetRewardType() const override { return RewardType::Gold; }

protected:
    void OnCreated() override;
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::COINS; }
    bool IsCurrencyDuplicatable() const override { return true; }
    DoubleCurrencyManager::Currency DoubleCurrencyRef() const override { return DoubleCurrencyManager::Currency::Gold; }

private:
    void OnLevelUp();

    int grantEnoughGoldUntilLevel = 0;
    Ref<WeaponPathOrderData> defaultWeaponOrderData;
    EDITOR_FIELDS(GoldManager, CurrencyManager<GoldManager>, grantEnoughGoldUntilLevel, defaultWeaponOrderData)
};

}  // namespace Zandrel
