#include "game/economy/CurrencyManager.h"

#include "game/startup/AnalyticsManager.h"
#include "game/startup/GameInitializer.h"

namespace Zandrel {

COMPONENT(CurrencyBalance);

Ref<CurrencyBalance> CurrencyBalance::Of(RewardType type) {
    for (Ref<CurrencyBalance> each : *all) {
        if (each && each->GetRewardType() == type) return each;
    }
    return {};
}

void CurrencyBalance::OnCreated() {
    all->push_back(this);
    GameInitializer::OnAppStateLoaded.Add(this, &CurrencyBalance::OnAppStateLoaded);
}

void CurrencyBalance::OnAppStateLoaded() {
    value = debugCurrency ? debugCurrencyValue : DataManager::LoadInt(DataKey());
    loaded = true;
    InvokeOnValueChangedEvent();
}

/// Whoever pays before the save is loaded must not overwrite what stands in it.
void CurrencyBalance::Change(int64_t amount) {
    if (!loaded) value = DataManager::LoadInt(DataKey());
    loaded = true;
    value = static_cast<int>(std::clamp<int64_t>(value + amount, 0, std::numeric_limits<int>::max()));
}

void CurrencyBalance::AddValue(int amount, bool raiseEvent) {
    Change(amount);
    AnalyticsManager::LogCustomEvent(
        "earn_virtual_currency",
        {{"virtual_currency_name", std::string(NameOf(GetRewardType()))}, {"value", static_cast<int64_t>(amount)}});
    DataManager::Save(value, DataKey());
    if (raiseEvent) InvokeOnValueChangedEvent();
}

int CurrencyBalance::AddValueIngame(int amount) {
    auto doubled = DoubleCurrencyManager::Active();
    if (IsCurrencyDuplicatable() && doubled == DoubleCurrencyRef() &&
        doubled != DoubleCurrencyManager::Currency::None) {
        amount *= 2;
    }
    if (debugIngameCurrencyMultiplier) amount *= debugIngameCurrencyMultiplierValue;
    valueIngame += amount;
    InvokeOnIngameValueChangedEvent(amount);
    AddValue(amount, true);
    return amount;
}

bool CurrencyBalance::TrySpendValue(int amount) {
    if (amount < 0 || value < amount) return false;
    RemoveValue(amount);
    return true;
}

void CurrencyBalance::RemoveValue(int amount) {
    if (amount < 0) return;
    Change(-static_cast<int64_t>(amount));
    DataManager::Save(value, DataKey());
    InvokeOnValueChangedEvent();
}

}  // namespace Zandrel
