#pragma once

#include "game/collection/RewardType.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/foundation/DataManager.h"

namespace Zandrel {

/// One of the player's balances. Every change stands in the save at once.
class CurrencyBalance : public Component {
public:
    int Value() const { return value; }
    /// What this round has earned.
    int ValueIngame() const { return valueIngame; }

    void AddValue(int amount, bool raiseEvent);
    /// Credits what a round earns, doubled where the player chose that, and returns how much it was.
    int AddValueIngame(int amount);
    bool TrySpendValue(int amount);
    /// Never below 0.
    void RemoveValue(int amount);
    void ResetIngameValue() { valueIngame = 0; }

    virtual RewardType GetRewardType() const = 0;
    /// The balance of a reward; empty if it has none.
    static Ref<CurrencyBalance> Of(RewardType type);

protected:
    virtual const DataManagerKeys::Key& DataKey() const = 0;
    virtual bool IsCurrencyDuplicatable() const { return false; }
    virtual DoubleCurrencyManager::Currency DoubleCurrencyRef() const { return DoubleCurrencyManager::Currency::None; }
    virtual void InvokeOnValueChangedEvent() = 0;
    virtual void InvokeOnIngameValueChangedEvent(int /*amount*/) {}

    void OnCreated() override;
    /// The balance is that of the save.
    virtual void OnLoaded() {}

private:
    void OnAppStateLoaded();
    void Load();
    void Change(int64_t amount);

    bool debugCurrency = false;
    int debugCurrencyValue = 0;
    bool debugIngameCurrencyMultiplier = false;
    int debugIngameCurrencyMultiplierValue = 1;
    EDITOR_FIELDS(CurrencyBalance, Component, debugCurrency, debugCurrencyValue, debugIngameCurrencyMultiplier,
                  debugIngameCurrencyMultiplierValue)

    static inline PerRun<std::vector<Ref<CurrencyBalance>>> all;
    int value = 0, valueIngame = 0;
    bool loaded = false;
};

/// Each currency is a singleton of its own, with events of its own.
template <class T>
class CurrencyManager : public SingletonDDOL<T, CurrencyBalance> {
public:
    static inline StaticEvent<> onValueChanged;
    static inline StaticEvent<int> onIngameValueChanged;  ///< by how much

protected:
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    void InvokeOnIngameValueChangedEvent(int amount) override { onIngameValueChanged.Raise(amount); }
};

}  // namespace Zandrel
