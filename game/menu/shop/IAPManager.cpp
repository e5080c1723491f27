#include "game/menu/shop/IAPManager.h"

#include "game/collection/NoAdsPass.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/GamingServicesInitializer.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/rewards/Rewards.h"
#include "game/menu/shop/NoAdsBundleManager.h"
#include "game/round/Statistics.h"
#include "services/KeyValueStore.h"

namespace Zandrel {

COMPONENT(IAPManager);
COMPONENT(IAPManagerInitializer);
COMPONENT(ProductPurchaseHandler);

using services::Purchases;
using Keys = DataManagerKeys;

// --- to the store

void IAPManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    AppState::OnAppStateLoaded.Add(this, &IAPManager::OnAppStateLoaded);
    services::KeyValueStore::onSavingFailed.Add(For(this, [this] { savingFailed = true; }));
}

void IAPManager::OnAppStateLoaded() {
    if (testUnavailableService) {
        ExtensionMethods::CallAfterDelay(
            this,
            [this] {
                testUnavailableService = false;
                OnAppStateLoaded();
            },
            initializePurchasingAfter);
    } else if (GamingServicesInitializer::Initialized) {
        TryInitializePurchasing();
    } else {
        GamingServicesInitializer::onInitialized.Add(this, &IAPManager::TryInitializePurchasing);
    }
}

void IAPManager::TryInitializePurchasing() {
    if (testUnavailableService || preventInitialization)
        return CLogger::Log("Skipping TryInitializePurchasing because testUnavailableService || preventInitialization");
    if (IsInitializedAndAvailable())
        return CLogger::Log("Skipping TryInitializePurchasing because already initialized and available");
    if (currentlyInitializing)
        return CLogger::Log("Skipping TryInitializePurchasing because currentlyInitializing already");
    object->Find<ProductPurchaseHandler>()->Initialize();
    currentlyInitializing = true;
    if (!std::exchange(listens, true)) {
        Purchases::onConnected.Add(this, &IAPManager::OnConnected);
        Purchases::onDisconnected.Add(this, &IAPManager::OnDisconnected);
        Purchases::onFetched.Add(this, &IAPManager::OnFetched);
        Purchases::onFetchFailed.Add(this, &IAPManager::OnFetchFailed);
        Purchases::onPending.Add(this, &IAPManager::OnPending);
        Purchases::onConfirmed.Add(this, &IAPManager::OnConfirmed);
        Purchases::onFailed.Add(this, &IAPManager::OnFailed);
        Purchases::onDeferred.Add(this, &IAPManager::OnDeferred);
    }
    isStoreConnected ? OnConnected() : Purchases::Connect();
}

void IAPManager::OnConnected() {
    CLogger::Log("OnStoreConnected");
    isStoreConnected = true;
    if (areProductsFetched) {
        CLogger::Log("OnStoreConnected - skipping FetchProducts because areProductsFetched already true");
        return Succeed();
    }
    std::vector<Purchases::Product> wanted;
    for (const ProductData& each : products) wanted.push_back({each.productIdentifier, each.type});
    Purchases::Fetch(wanted);
}

void IAPManager::OnFetched() {
    CLogger::Log("OnProductsFetched");
    areProductsFetched = true;
    if (isStoreConnected) return Succeed();
    currentlyInitializing = false;
}

void IAPManager::Succeed() {
    CLogger::LogSuccess("InitializationSucceeded");
    currentlyInitializing = false;
    onStateChange.Raise(State::Available);
    GiveAgain();
}

void IAPManager::OnDisconnected(const std::string& reason) {
    CLogger::Log("OnStoreDisconnected: " + reason);
    currentlyInitializing = isStoreConnected = false;
    CloseActiveOverlay();
    onStateChange.Raise(State::Unavailable);
}

void IAPManager::OnFetchFailed(int count, const std::string& reason) {
    currentlyInitializing = false;
    CLogger::Log("OnProductsFetchFailed: " + std::to_string(count) + " product(s): " + reason);
    if (!areProductsFetched) onStateChange.Raise(State::Unavailable);
}

// --- what it sells

const ProductData* IAPManager::GetProductData(ProductsIAP product) const {
    auto found = std::find_if(products.begin(), products.end(),
                              [product](const ProductData& each) { return each.product == product; });
    return found == products.end() ? nullptr : &*found;
}
const ProductData* IAPManager::GetProductData(const std::string& productId) const {
    auto found = std::find_if(products.begin(), products.end(),
                              [&](const ProductData& each) { return each.productIdentifier == productId; });
    return found == products.end() ? nullptr : &*found;
}

const Purchases::Offer* IAPManager::Find(const std::string& productId) const {
    return IsInitializedAndAvailable() ? Purchases::Find(productId) : nullptr;
}
std::string IAPManager::GetStorePriceLocalized(const std::string& productId) const {
    const Purchases::Offer* offer = Find(productId);
    if (!offer) return "";
    static const std::map<std::string, std::string> signs{{"EUR", "€"}, {"USD", "$"}, {"GBP", "£"}};
    auto sign = signs.find(offer->currency);
    return ExtensionMethods::FormatDecimal(static_cast<float>(offer->amount), 2, 2) + " " +
           (sign == signs.end() ? offer->currency : sign->second);
}

// --- a purchase

void IAPManager::BuyProduct(const std::string& productId) {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    if (!IsInitializedAndAvailable()) {
        displays->CreateTextPopup(notInitializedTextL, true)->SetErrorPanel();
        return TryInitializePurchasing();
    }
    if (activePurchasingOverlay) return;
    if (!Find(productId)) {
        CLogger::Log("BuyProduct - failed: product doesn't exist or is not available for purchase");
        displays->CreateTextPopup(purchaseFailedTextL, true)->SetErrorPanel();
        return;
    }
    activePurchasingOverlay = displays->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    activePurchasingOverlay->UpdateText(purchaseProcessingTextL);
    object->Find<ProductPurchaseHandler>()->ShowPopupForProductOnRewardGranted(productId);
    Purchases::Buy(productId, GetStorePriceLocalized(productId));
}

void IAPManager::CloseActiveOverlay() {
    if (activePurchasingOverlay) activePurchasingOverlay->Close();
    activePurchasingOverlay = {};
}

void IAPManager::OnPending(const Order& order) {
    CLogger::Log("OnPurchasePending - product: " + order.product);
    CloseActiveOverlay();
    Ref<ProductPurchaseHandler> handler = object->Find<ProductPurchaseHandler>();
    if (handler->WasGranted(order.transaction)) {
        CLogger::Log("Purchase already granted, confirming again: " + order.transaction);
        return ConfirmOnceSaved(order);
    }
    const ProductData* product = GetProductData(order.product);
    if (!product) return CLogger::LogError("OnPurchasePending - no ProductData for " + order.product);
    onWillPurchase.Raise(*product);
    handler->GrantRewards(*product, order.transaction);
    onPurchased.Raise(*product);
    ConfirmOnceSaved(order);
}

/// What was paid for in a save that is gone, because another device's has taken its place or the disk has lost it.
void IAPManager::GiveAgain() {
    for (const Order& order : Purchases::Confirmed()) {
        if (!object->Find<ProductPurchaseHandler>()->WasGranted(order.transaction)) OnPending(order);
    }
}

/// What couldn't be saved stays with the store, which reports it again.
void IAPManager::ConfirmOnceSaved(const Order& order) {
    savingFailed = false;
    DataManager::SaveSavefile();
    if (DataManager::IsSavingAllowed && !savingFailed) Purchases::Confirm(order);
}

/// It may come while the player is already buying the next thing.
void IAPManager::OnConfirmed(const Order& order, const std::string& error) {
    if (error.empty()) return CLogger::Log("OnPurchaseConfirmed: " + order.product);
    CLogger::LogWarning("OnPurchaseConfirmed - confirming failed: " + order.product + " - reason: " + error);
}

void IAPManager::OnFailed(const Order& order, const std::string& reason) {
    CloseActiveOverlay();
    CLogger::Log("OnPurchaseFailed: " + order.product + " - reason: " + reason);
    DisplayManager::Instance()->CreateTextPopup(purchaseFailedTextL, true)->SetErrorPanel();
    object->Find<ProductPurchaseHandler>()->RemoveShowPopupForProductOnRewardGranted(order.product);
}

void IAPManager::OnDeferred(const Order& order) {
    CloseActiveOverlay();
    CLogger::Log("OnPurchaseDeferred: " + order.product);
    object->Find<ProductPurchaseHandler>()->MoveToDeferredPopups(order.product);
}

// --- what it gives

namespace {

bool RemoveFirst(std::vector<std::string>& list, const std::string& text) {
    auto found = std::find(list.begin(), list.end(), text);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}
bool Contains(const std::vector<std::string>& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

}  // namespace

void ProductPurchaseHandler::Initialize() {
    if (std::exchange(isInitialized, true)) return;
    // What an earlier run was waiting for is shown when the player comes home.
    deferredPopupsToShow = Records::Load<std::vector<std::string>>(Keys::DEFERRED_SHOW_POPUP_FOR_PRODUCTS);
    for (const std::string& id : deferredPopupsToShow) CLogger::Log("found deferred popup in initialize for: " + id);
    grantedTransactionIds = Records::Load<std::vector<std::string>>(Keys::GRANTED_IAP_TRANSACTIONS);
    // Only what a save holds takes the place of another device's.
    Records::Save(grantedTransactionIds, Keys::GRANTED_IAP_TRANSACTIONS);
    DataManager::Save(DataManager::LoadBool(Keys::FIRST_PURCHASE_GOLD), Keys::FIRST_PURCHASE_GOLD);
}

void ProductPurchaseHandler::SaveDeferredPopups() {
    std::vector<std::string> all = deferredPopupsToShow;
    all.insert(all.end(), showPopupForProducts.begin(), showPopupForProducts.end());
    Records::Save(all, Keys::DEFERRED_SHOW_POPUP_FOR_PRODUCTS);
    DataManager::SaveSavefile();
}

void ProductPurchaseHandler::ShowPopupForProductOnRewardGranted(const std::string& productId) {
    showPopupForProducts.push_back(productId);
    SaveDeferredPopups();
}
void ProductPurchaseHandler::RemoveShowPopupForProductOnRewardGranted(const std::string& productId) {
    RemoveFirst(showPopupForProducts, productId);
    SaveDeferredPopups();
}
void ProductPurchaseHandler::MoveToDeferredPopups(const std::string& productId) {
    if (!RemoveFirst(showPopupForProducts, productId)) return;
    deferredPopupsToShow.push_back(productId);
    SaveDeferredPopups();
}

bool ProductPurchaseHandler::WasGranted(const std::string& transaction) const {
    return !transaction.empty() && Contains(grantedTransactionIds, transaction);
}
void ProductPurchaseHandler::MarkAsGranted(const std::string& transaction) {
    if (transaction.empty()) return;
    grantedTransactionIds.push_back(transaction);
    Records::Save(grantedTransactionIds, Keys::GRANTED_IAP_TRANSACTIONS);
}

void ProductPurchaseHandler::GrantRewards(const ProductData& product, const std::string& transaction) {
    int gold = product.rewardCoins;
    if (gold > 0 && product.firstPurchaseBonusCoins > 0 && !DataManager::LoadBool(Keys::FIRST_PURCHASE_GOLD)) {
        gold += product.firstPurchaseBonusCoins;
        DataManager::Save(true, Keys::FIRST_PURCHASE_GOLD);
    }
    std::vector<PopupQueueItem> popups = CreateQueueItems(product, gold);  // shows what the player doesn't have yet
    for (Ref<WeaponCustomization> skin : product.upgradesToUnlock) {
        if (!skin->IsUnlocked()) skin->SaveAsUnlocked();
        Ref<WeaponData> weapon = skin->GetWeaponData();
        if (weapon->HasWeaponAbility() && !weapon->IsAbilityUnlocked()) weapon->SaveAbilityAsUnlocked();
    }
    if (gold > 0) GoldManager::Instance()->AddValue(gold, true);
    if (product.rewardTickets > 0) LevelTicketManager::Instance()->AddValue(product.rewardTickets, true);
    if (product.respawnKeys > 0) RespawnKeyManager::Instance()->AddValue(product.respawnKeys, true);
    if (product.removeAds) DataManager::Save(true, Keys::REMOVE_ADS_OLD);
    if (product.isNoAdsBundle && !NoAdsPass::RemovedAdsActive) NoAdsBundleManager::Instance()->NoAdsPurchased();
    MarkAsGranted(transaction);

    const std::string& id = product.productIdentifier;
    if (Contains(showPopupForProducts, id)) {
        MenuPopupQueue::ShowHere(popups);
        RemoveShowPopupForProductOnRewardGranted(id);
    } else if (RemoveFirst(deferredPopupsToShow, id)) {
        for (const PopupQueueItem& item : popups) MenuPopupQueue::Add(item, {});
        SaveDeferredPopups();
    }
    TrackPurchase(id);
}

std::vector<PopupQueueItem> ProductPurchaseHandler::CreateQueueItems(const ProductData& product, int gold) const {
    std::vector<PopupQueueItem> items;
    for (Ref<WeaponCustomization> skin : product.upgradesToUnlock) {
        if (!skin->IsUnlocked()) items.push_back(ShowcasePopup::InTurn(skin));
    }
    if (product.rewardTickets > 0)
        items.push_back(Rewards::InTurn({{RewardType::LevelTicket, product.rewardTickets}}, false));
    if (product.respawnKeys > 0)
        items.push_back(Rewards::InTurn({{RewardType::RespawnKey, product.respawnKeys}}, false));
    if (gold > 0) items.push_back(Rewards::InTurn({{RewardType::Gold, gold}}, false));
    if (product.isNoAdsBundle && !NoAdsPass::RemovedAdsActive) {
        for (Ref<UIPopup> popup : premiumNoAdsBundlePopups) items.push_back({popup});
    }
    return items;
}

void ProductPurchaseHandler::TrackPurchase(const std::string& productId) {
    for (auto [key, event] :
         {std::pair(&Keys::FIRST_IAP_NEW, "first_purchase"), std::pair(&Keys::SECOND_IAP, "second_purchase")}) {
        if (DataManager::LoadBool(*key)) continue;
        DataManager::Save(true, *key);
        return Analytics::LogCustomEvent(event,
                                         {{"total_playtime_seconds", static_cast<double>(Statistics::TotalPlayTime())},
                                          {"player_level", PlayerLevelManager::Instance()->CurrentLevel()},
                                          {"games_played", Statistics::TotalClassicGamesPlayed()},
                                          {"product_id", productId}});
    }
}

}  // namespace Zandrel
