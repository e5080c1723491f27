#include "game/collection/balances/DoubleCurrencyManager.h"

#include "game/collection/NoAdsPass.h"
#include "game/collection/RemoteConfigManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

COMPONENT(DoubleCurrencyManager);

void DoubleCurrencyManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    RemoteConfigManager::onInitialized.Add(this, &DoubleCurrencyManager::OnRemoteConfigInitialized);
    NoAdsPass::OnAdsRemoved.Add(this, &DoubleCurrencyManager::OnAdsRemoved);
    SpecialLevelManager::OnSpecialXpSpawningActiveChanged.Add(this,
                                                              &DoubleCurrencyManager::OnSpecialXpSpawningActiveChanged);
    SpecialLevelManager::OnInitialized.Add(this, &DoubleCurrencyManager::OnSpecialLevelInitialized);
}

Routine DoubleCurrencyManager::InitializeAsync() {
    co_await Until(
        [] { return AppState::SavefileSynchronizedAndInitialized.Get() && ValidatedDateProvider::Initialized.Get(); });
    RestoreChoice();
    taskFinished = true;
}

void DoubleCurrencyManager::RestoreChoice() {
    int saved = DataManager::LoadInt(DataManagerKeys::DOUBLE_CURRENCY_ACTIVE_INDEX);
    bool known = saved >= 0 && saved <= static_cast<int>(Currency::SpecialXP);
    TryChangeDoubleCurrency(known ? static_cast<Currency>(saved) : Currency::None, false);
}

/// The star level may have learnt only now that its boxes fly today.
void DoubleCurrencyManager::OnSpecialLevelInitialized() {
    if (taskFinished && !IsDoubleCurrencyActive()) RestoreChoice();
}

bool DoubleCurrencyManager::TryChangeDoubleCurrency(Currency newCurrency, bool allowOpenPopup) {
    if (newCurrency != Currency::SpecialXP || SpecialLevelManager::IsSpecialXpSpawningActive(true)) {
        SetActiveDoubleCurrency(newCurrency);
        return true;
    }
    if (allowOpenPopup && !activeSpecialXPActivatePopup) {
        activeSpecialXPActivatePopup = DisplayManager::Instance()->CreatePopup(specialXPActivatePopup);
        activeSpecialXPActivatePopup->successfullCloseCallback =
            For(this, [this] { TryChangeDoubleCurrency(Currency::SpecialXP, false); });
    }
    return false;
}

void DoubleCurrencyManager::SetActiveDoubleCurrency(Currency newCurrency) {
    activeDoubleCurrency = newCurrency;
    DataManager::Save(static_cast<int>(newCurrency), DataManagerKeys::DOUBLE_CURRENCY_ACTIVE_INDEX);
    OnActiveDoubleCurrencyChanged.Raise(newCurrency);
}

void DoubleCurrencyManager::OnRemoteConfigInitialized() {
    isDoubleCurrencyWithoutAds = RemoteConfigManager::GetRemoteConfigBool("double_currency_without_ads", false);
}
void DoubleCurrencyManager::OnAdsRemoved() {
    if (!IsDoubleCurrencyActive()) TryChangeDoubleCurrency(Currency::XP, false);
}
void DoubleCurrencyManager::OnSpecialXpSpawningActiveChanged(bool isActive) {
    if (!isActive && activeDoubleCurrency == Currency::SpecialXP) SetActiveDoubleCurrency(Currency::None);
}

}  // namespace Zandrel
