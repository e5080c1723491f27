#pragma once

#include "game/collection/balances/CurrencyManager.h"

namespace Zandrel {

class WeaponPathOrderData;

/// Gold. A level-up on the way of a new player tops it up to the price of the weapon that has just been reached.
class GoldManager : public CurrencyManager<GoldManager> {
public:
    static inline StaticEvent<> onValueChanged;
    static inline StaticEvent<int> onIngameValueChanged;
    RewardType GetRewardType() const override { return RewardType::Gold; }

protected:
    void OnCreated() override;
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::COINS; }
    bool IsCurrencyDuplicatable() const override { return true; }
    DoubleCurrencyManager::Currency DoubleCurrencyRef() const override { return DoubleCurrencyManager::Currency::Gold; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    void InvokeOnIngameValueChangedEvent(int amount) override { onIngameValueChanged.Raise(amount); }

private:
    void OnLevelUp();

    int grantEnoughGoldUntilLevel = 0;
    Ref<WeaponPathOrderData> defaultWeaponOrderData;
    EDITOR_FIELDS(GoldManager, CurrencyManager<GoldManager>, grantEnoughGoldUntilLevel, defaultWeaponOrderData)
};

/// Buys abilities.
class AbilityTokenManager : public CurrencyManager<AbilityTokenManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::AbilityToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::ABILITY_TOKEN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(AbilityTokenManager, CurrencyManager<AbilityTokenManager>)
};

/// The currency of the limited-time events.
class EventCurrencyManager : public CurrencyManager<EventCurrencyManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::EventCurrency; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVENT_COINS; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(EventCurrencyManager, CurrencyManager<EventCurrencyManager>)
};

/// Evolves power-ups.
class EvolutionTokenManager : public CurrencyManager<EvolutionTokenManager> {
public:
    static inline StaticEvent<> onValueChanged;
    static inline StaticEvent<int> onIngameValueChanged;
    RewardType GetRewardType() const override { return RewardType::EvolutionToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVOLUTION_TOKEN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    void InvokeOnIngameValueChangedEvent(int amount) override { onIngameValueChanged.Raise(amount); }
    EDITOR_FIELDS(EvolutionTokenManager, CurrencyManager<EvolutionTokenManager>)
};

/// Skips levels.
class LevelTicketManager : public CurrencyManager<LevelTicketManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::LevelTicket; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::LEVEL_TICKET_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(LevelTicketManager, CurrencyManager<LevelTicketManager>)
};

/// Buys a second chance after a game over.
class RespawnKeyManager : public CurrencyManager<RespawnKeyManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::RespawnKey; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::KEY_RESPAWN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(RespawnKeyManager, CurrencyManager<RespawnKeyManager>)
};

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
