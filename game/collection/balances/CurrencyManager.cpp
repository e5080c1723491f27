#include "game/collection/balances/CurrencyManager.h"

#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"

namespace Zandrel {

COMPONENT(CurrencyBalance);

namespace {
int Saturated(int64_t amount) {
    return static_cast<int>(
        std::clamp<int64_t>(amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
}  // namespace

Ref<CurrencyBalance> CurrencyBalance::Of(RewardType type) {
    for (Ref<CurrencyBalance> each : *all) {
        if (each && each->GetRewardType() == type) return each;
    }
    return {};
}

void CurrencyBalance::OnCreated() {
    all->push_back(this);
    AppState::OnAppStateLoaded.Add(this, &CurrencyBalance::OnAppStateLoaded);
}

void CurrencyBalance::OnAppStateLoaded() {
    Load();
    InvokeOnValueChangedEvent();
}

void CurrencyBalance::Load() {
    value = debugCurrency ? debugCurrencyValue : std::max(0, DataManager::LoadInt(DataKey()));
    if (!debugCurrency) DataManager::Save(value, DataKey());  // an empty purse, too, counts against another device's
    loaded = true;
    OnLoaded();
}

/// Whoever pays before the save is loaded must not overwrite what stands in it.
void CurrencyBalance::Change(int64_t amount) {
    if (!loaded) Load();
    value = std::max(0, Saturated(value + amount));
}

void CurrencyBalance::AddValue(int amount, bool raiseEvent) {
    Change(amount);
    Analytics::LogCustomEvent("earn_virtual_currency", {{"virtual_currency_name", std::string(NameOf(GetRewardType()))},
                                                        {"value", static_cast<int64_t>(amount)}});
    DataManager::Save(value, DataKey());
    if (raiseEvent) InvokeOnValueChangedEvent();
}

int CurrencyBalance::AddValueIngame(int amount) {
    int64_t gain = amount;
    auto doubled = DoubleCurrencyManager::Active();
    if (IsCurrencyDuplicatable() && doubled == DoubleCurrencyRef() &&
        doubled != DoubleCurrencyManager::Currency::None) {
        gain *= 2;
    }
    if (debugIngameCurrencyMultiplier) gain *= debugIngameCurrencyMultiplierValue;
    amount = Saturated(gain);
    valueIngame = Saturated(int64_t{valueIngame} + amount);
    InvokeOnIngameValueChangedEvent(amount);
    AddValue(amount, true);
    return amount;
}

bool CurrencyBalance::TrySpendValue(int amount) {
    if (!loaded) Load();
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
