#pragma once

#include "game/collection/ProductsIAP.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/menu/MenuPopupQueue.h"
#include "services/Purchases.h"

namespace Zandrel {

class ProductPurchaseHandler;

/// What a product of the store gives.
struct ProductData {
    ProductsIAP product{};
    std::string productIdentifier, offerProductIdentifier;  ///< of the store; the second while an offer runs
    std::string type;
    std::vector<Ref<WeaponCustomization>> upgradesToUnlock;
    int rewardCoins = 0, firstPurchaseBonusCoins = 0, rewardTickets = 0, respawnKeys = 0;
    bool removeAds = false, isNoAdsBundle = false;
    RECORD_FIELDS(ProductData, product, productIdentifier, offerProductIdentifier, type, upgradesToUnlock, rewardCoins,
                  firstPurchaseBonusCoins, rewardTickets, respawnKeys, removeAds, isNoAdsBundle)
};

/// The game's one door to the store: prices, purchases, and that everything paid for is given once.
class IAPManager : public SingletonDDOL<IAPManager> {
public:
    enum class State { Available, Unavailable };
    static inline StaticEvent<State> onStateChange;
    static inline StaticEvent<const ProductData&> onWillPurchase, onPurchased;  ///< before and after it is given

    void TryInitializePurchasing();
    bool IsInitializedAndAvailable() const { return isStoreConnected && areProductsFetched; }
    void BuyProduct(const std::string& productId);

    const ProductData* GetProductData(ProductsIAP product) const;
    const ProductData* GetProductData(const std::string& productId) const;
    /// Empty while the store isn't there or doesn't know it.
    std::string GetStorePriceLocalized(const std::string& productId) const;

protected:
    void OnCreated() override;

private:
    using Order = services::Purchases::Order;
    void OnAppStateLoaded();
    void OnConnected();
    void OnDisconnected(const std::string& reason);
    void OnFetched();
    void OnFetchFailed(int count, const std::string& reason);
    void OnPending(const Order& order);
    void ConfirmOnceSaved(const Order& order);
    void OnConfirmed(const Order& order, const std::string& error);
    void OnFailed(const Order& order, const std::string& reason);
    void OnDeferred(const Order& order);
    void Succeed();
    void GiveAgain();
    void CloseActiveOverlay();
    const services::Purchases::Offer* Find(const std::string& productId) const;

    std::vector<ProductData> products;
    LocalizedString notInitializedTextL, purchaseProcessingTextL, purchaseFailedTextL;
    bool preventInitialization = false, testUnavailableService = false;
    float initializePurchasingAfter = 0;
    EDITOR_FIELDS(IAPManager, SingletonDDOL<IAPManager>, products, notInitializedTextL, purchaseProcessingTextL,
                  purchaseFailedTextL, preventInitialization, testUnavailableService, initializePurchasingAfter)
    bool listens = false, isStoreConnected = false, areProductsFetched = false, currentlyInitializing = false;
    bool savingFailed = false;
    Ref<LoadingPopup> activePurchasingOverlay;
};

/// In scenes that sell: tries again if the store isn't there.
class IAPManagerInitializer : public Component {
protected:
    void OnCreated() override {
        if (Ref<IAPManager> store = IAPManager::Instance(); store && !store->IsInitializedAndAvailable())
            store->TryInitializePurchasing();
    }
    EDITOR_FIELDS(IAPManagerInitializer, Component)
};

/// Gives what a product holds, and shows it: at once, or when the player comes home if he has bought it earlier.
class ProductPurchaseHandler : public Component {
public:
    void Initialize();
    void ShowPopupForProductOnRewardGranted(const std::string& productId);
    void RemoveShowPopupForProductOnRewardGranted(const std::string& productId);
    void MoveToDeferredPopups(const std::string& productId);
    bool WasGranted(const std::string& transaction) const;
    void GrantRewards(const ProductData& product, const std::string& transaction);

private:
    void SaveDeferredPopups();
    void MarkAsGranted(const std::string& transaction);
    std::vector<PopupQueueItem> CreateQueueItems(const ProductData& product, int gold) const;
    void TrackPurchase(const std::string& productId);

    std::vector<Ref<UIPopup>> premiumNoAdsBundlePopups;
    EDITOR_FIELDS(ProductPurchaseHandler, Component, premiumNoAdsBundlePopups)
    bool isInitialized = false;
    std::vector<std::string> showPopupForProducts, deferredPopupsToShow, grantedTransactionIds;
};

}  // namespace Zandrel
