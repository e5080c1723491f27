#pragma once

#include "game/foundation/DataManager.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/Tab.h"
#include "game/menu/shop/IAPManager.h"

namespace Zandrel {

class ShopBundlePopup;

/// Decides which bundles are on sale and until when. Some always are, others from a level on for a day that begins when
/// the player first sees them. Any product may also have an offer that ends.
class IAPBundleManager : public SingletonDDOL<IAPBundleManager>, public IPreloadable {
public:
    struct BundleData {
        ProductsIAP product{};
        int addBundleAtLevel = 0;  ///< 1 or less: always
        std::vector<int> showBundlePopupAtLevels;
        std::vector<Ref<Object>> fixedBundleItems;
        LocalizedString bundleName;
        std::string value;
        Ref<Picture> cardSprite;
        Ref<UIPopup> infoPopup;
        RECORD_FIELDS(BundleData, product, addBundleAtLevel, showBundlePopupAtLevels, fixedBundleItems, bundleName,
                      value, cardSprite, infoPopup)
    };
    // What the save holds; products by their names.
    struct NamedBundle {
        std::string Product;
        RECORD_FIELDS(NamedBundle, Product)
    };
    struct ActiveBundle {
        std::string Product;
        std::optional<DateTime> ExpiresAt;  ///< empty: never
        RECORD_FIELDS(ActiveBundle, Product, ExpiresAt)
    };
    struct ActiveOffer {
        std::string Product;
        DateTime OfferEndDate;
        RECORD_FIELDS(ActiveOffer, Product, OfferEndDate)
    };

    static inline StaticEvent<> OnInitialized;
    static inline StaticEvent<const ActiveBundle&> OnNewBundleAdded;
    static inline StaticEvent<const std::string&> OnBundlePurchased;  ///< its usual id in the store
    static inline StaticEvent<const ActiveOffer&> OnNewOffer;

    const std::vector<BundleData>& Bundles() const { return bundleData; }
    const std::vector<ActiveBundle>& ActiveBundles() const { return iapBundleModel.ActiveBundles; }
    void AddOffer(ProductsIAP product, DateTime end);
    /// When its offer ends; empty if none runs.
    std::optional<DateTime> OfferEnd(ProductsIAP product) const;
    /// Tells the owner now, and whenever it changes, whether an offer runs; the label counts down to its end.
    void FollowOffer(Component& owner, ProductsIAP product, Ref<Label> timeLeft, std::function<void(bool)> show) const;
    const BundleData* GetBundleData(ProductsIAP product) const { return GetBundleData(std::string(NameOf(product))); }
    const BundleData* GetBundleData(const std::string& product) const;
    void UpdateActiveBundles();

    Routine InvokeLoadable() override { return Initialize(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.IAPBundleManager"; }

protected:
    void OnCreated() override;

private:
    struct IAPBundleModel {
        std::vector<NamedBundle> QueuedBundlePopups, AboutToBeActiveBundles;
        std::vector<ActiveBundle> ActiveBundles;
        std::vector<NamedBundle> PurchasedBundles;
        std::vector<ActiveOffer> ActiveOffers;
        RECORD_FIELDS(IAPBundleModel, QueuedBundlePopups, AboutToBeActiveBundles, ActiveBundles, PurchasedBundles,
                      ActiveOffers)
    };
    Routine Initialize();
    void OnBeforeSavingSavefile();
    bool MayBecomeActive(const std::string& product) const;
    bool IsActive(const std::string& product) const;
    void OnLevelUp();
    void OnSceneLoaded(int scene);
    void OnTabOpened(Tab tab);
    void PushPopups();
    void PushPopup(const std::string& product, bool isNew);
    void ShowBundle(const std::string& product, bool isNew, Ref<UIPopup> popup);
    void OnWillPurchase(const ProductData& bought);

    std::vector<BundleData> bundleData;
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    bool showAllBundles = false, debugBoosterBundles = false;
    EDITOR_FIELDS(IAPBundleManager, SingletonDDOL<IAPBundleManager>, bundleData, shopBundlePopupTemplate,
                  showAllBundles, debugBoosterBundles)
    IAPBundleModel iapBundleModel;
    bool blockBundleAdding = false, taskFinished = false;
};

/// Reminds the player before a bundle or an offer ends.
class IAPBundleNotifications : public Component {
protected:
    void OnStarted() override;

private:
    void Remind(bool isAllowedNow);
    LocalizedString notiTitle, notiSubtitle;
    EDITOR_FIELDS(IAPBundleNotifications, Component, notiTitle, notiSubtitle)
};

}  // namespace Zandrel
