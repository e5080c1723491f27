#pragma once

#include "game/collection/balances/CurrencyManager.h"

namespace Zandrel {

/// A help for one round, of which the player owns some and may choose to use one next.
class BoosterBalance : public CurrencyBalance {
public:
    bool IsBoosterSelected() const { return isBoosterSelected; }
    void SetShouldUseBooster(bool shouldUse);

protected:
    virtual const DataManagerKeys::Key& SelectedKey() const = 0;
    virtual void RaiseBoosterUse() = 0;
    bool IsCurrencyDuplicatable() const override { return true; }
    void OnLoaded() override;
    /// Less than before means that one was used.
    void InvokeOnValueChangedEvent() override;

private:
    int lastValue = 0;
    bool isBoosterSelected = false;
    EDITOR_FIELDS(BoosterBalance, CurrencyBalance)
};

/// Forgives some hits of black boxes.
class BlackBusterManager : public SingletonDDOL<BlackBusterManager, BoosterBalance> {
public:
    static inline StaticEvent<> onBoosterUse, onAllowableBlackBoxHitsChanged;
    int AllowableBlackBoxHits() const { return allowableBlackBoxHits; }
    void NotifyAllowableBlackBoxHitsChanged() { onAllowableBlackBoxHitsChanged.Raise(); }
    RewardType GetRewardType() const override { return RewardType::BlackBusterBooster; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::BLACK_BUSTER_AMOUNT; }
    const DataManagerKeys::Key& SelectedKey() const override { return DataManagerKeys::BLACK_BUSTER_SELECTED; }
    void RaiseBoosterUse() override { onBoosterUse.Raise(); }

private:
    int allowableBlackBoxHits = 3;
    EDITOR_FIELDS(BlackBusterManager, BoosterBalance, allowableBlackBoxHits)
};

/// Forgives some breaks of a combo.
class ComboLordManager : public SingletonDDOL<ComboLordManager, BoosterBalance> {
public:
    static inline StaticEvent<> onBoosterUse, onAllowedComboDropsChanged;
    int AllowableComboDropTimes() const { return allowableComboDropTimes; }
    void NotifyAllowableComboDropsChanged() { onAllowedComboDropsChanged.Raise(); }
    RewardType GetRewardType() const override { return RewardType::ComboLordBooster; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::COMBO_LORD_AMOUNT; }
    const DataManagerKeys::Key& SelectedKey() const override { return DataManagerKeys::COMBO_LORD_SELECTED; }
    void RaiseBoosterUse() override { onBoosterUse.Raise(); }

private:
    int allowableComboDropTimes = 3;
    EDITOR_FIELDS(ComboLordManager, BoosterBalance, allowableComboDropTimes)
};

/// Brings a power-up box early in the round.
class LuckyOneManager : public SingletonDDOL<LuckyOneManager, BoosterBalance> {
public:
    static inline StaticEvent<> onBoosterUse;
    RewardType GetRewardType() const override { return RewardType::LuckyOneBooster; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::LUCKY_ONE_AMOUNT; }
    const DataManagerKeys::Key& SelectedKey() const override { return DataManagerKeys::LUCKY_ONE_SELECTED; }
    void RaiseBoosterUse() override { onBoosterUse.Raise(); }
    EDITOR_FIELDS(LuckyOneManager, BoosterBalance)
};

}  // namespace Zandrel
