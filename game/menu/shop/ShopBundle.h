#pragma once

#include "engine/Scrolling.h"
#include "game/collection/RewardType.h"
#include "game/foundation/TimerDateTime.h"
#include "game/menu/shop/ButtonIAP.h"
#include "game/menu/shop/IAPBundleManager.h"

namespace Zandrel {

class ShopBundleManager;

/// The card of a bundle: what is in it, its price, and until when it is sold.
class ShopBundle : public Component {
public:
    Event<> OnBundleBought, OnBundleExpired;
    void Initialize(const IAPBundleManager::BundleData& data, std::optional<DateTime> end,
                    Ref<ShopBundleManager> carousel);
    const std::string& ProductId() const { return productData.productIdentifier; }
    ProductsIAP Product() const { return productData.product; }
    void HighlightBundle();
    void TryPurchaseProduct();
    void InfoButtonClicked();
    void Focus();

protected:
    void OnDisposed() override;

private:
    void AddItems(const IAPBundleManager::BundleData& data);
    void AddCurrency(RewardType type, int amount);
    void CheckOfferState();
    void EndHighlight(float fade);
    void ShowCountdown(Ref<Label> label, Ref<TimerDateTime> timer, DateTime end);

    Ref<Object> element;
    Ref<Image> background;
    Ref<Label> bundleName;
    Ref<TimerDateTime> bundleExpireTimer;
    Ref<Label> bundleExpireTimerLabel;
    Ref<Object> items;
    Ref<Label> valueLabel;
    Ref<Object> valueContainer;
    Ref<ButtonIAP> purchaseButton;
    Ref<ButtonIAP> offerPurchaseButton;
    Ref<Label> offerExpireTimerLabel;
    Ref<Object> infoButton, specialOfferBadge;
    Ref<class CurrencyBundleItem> currencyBundleItemTemplate;
    Ref<class WeaponBundleItem> weaponBundleItemTemplate;
    float widthMargin = 0;
    LocalizedString valueSuffixL;
    EDITOR_FIELDS(ShopBundle, Component, element, background, bundleName, bundleExpireTimer, bundleExpireTimerLabel,
                  items, valueLabel, valueContainer, purchaseButton, offerPurchaseButton, offerExpireTimerLabel,
                  infoButton, specialOfferBadge, currencyBundleItemTemplate, weaponBundleItemTemplate, widthMargin,
                  valueSuffixL)
    ProductData productData;
    Ref<UIPopup> infoPopup;
    Ref<ShopBundleManager> bundleManager;
    Ref<TimerDateTime> offerTimer;
    bool highlighted = false;
};

/// A weapon in a bundle.
class WeaponBundleItem : public Component {
public:
    void Initialize(Ref<WeaponCustomization> skin);
    void OpenWeaponUpgradePopup();

private:
    Ref<Image> weaponPreview;
    Ref<Animator> previewAnimator;
    EDITOR_FIELDS(WeaponBundleItem, Component, weaponPreview, previewAnimator)
    OPERATIONS(OpenWeaponUpgradePopup)
    Ref<WeaponCustomization> assignedWeaponCustomization;
};

/// Something of which there are several.
class CurrencyBundleItem : public Component {
public:
    void Initialize(RewardType type, int amount);

private:
    struct CurrencyData {
        RewardType reward{};
        Ref<Picture> iconSprite;
        RECORD_FIELDS(CurrencyData, reward, iconSprite)
    };
    Ref<Image> currencyIcon;
    Ref<Label> amountLabel;
    std::vector<CurrencyData> currencyData;
    EDITOR_FIELDS(CurrencyBundleItem, Component, currencyIcon, amountLabel, currencyData)
};

/// The bundles of the shop, side by side.
class ShopBundleManager : public Singleton<ShopBundleManager> {
public:
    static inline StaticEvent<> OnAppearing, OnDisappearing;
    Ref<ShopBundle> FindBundle(ProductsIAP product) const;
    bool IsBundleFocused(const std::string& productId) const;
    void FocusOnShopBundle(const std::string& productId);
    void HighlightBundle(Ref<ShopBundle> bundle);
    const std::vector<Ref<ShopBundle>>& InstantiatedShopBundles() const { return instantiatedShopBundles; }

protected:
    void OnCreated() override;
    void OnStarted() override { DisableIfNoOffers(); }

private:
    void AddNewBundle(const IAPBundleManager::ActiveBundle& bundle);
    void DynamicallyAddNewBundle(const IAPBundleManager::ActiveBundle& bundle);
    void RemoveElement(const std::string& productId);
    void DisableIfNoOffers();
    int PanelOf(const std::string& productId) const;
    void OnCentred(int panel, int);

    Ref<SnapList> scrollSnap;
    Ref<Object> paginationToggleGroup;
    Ref<ShopBundle> bundleTemplate;
    Ref<Object> bundlePaginationToggleTemplate;
    Ref<Sound> scrollSound;
    EDITOR_FIELDS(ShopBundleManager, Singleton<ShopBundleManager>, scrollSnap, paginationToggleGroup, bundleTemplate,
                  bundlePaginationToggleTemplate, scrollSound)
    std::vector<Ref<ShopBundle>> instantiatedShopBundles;
};

/// One bundle alone.
class ShopBundlePopup : public UIPopup {
public:
    /// With `openShop` the shop opens behind it, at the same bundle.
    void Initialize(ProductsIAP product, std::optional<DateTime> end, bool openShop);

private:
    Ref<ShopBundle> shopBundle;
    Ref<Sound> offerSound;
    EDITOR_FIELDS(ShopBundlePopup, UIPopup, shopBundle, offerSound)
};

/// A pack of gold or tickets. The first purchase brings more.
class CurrencyShopItem : public Component {
protected:
    void OnCreated() override;

private:
    enum class IAPCurrency { Gold, LevelTickets };
    friend const engine::EnumTable<IAPCurrency>& NamesOf(IAPCurrency);
    void UpdateLayout();
    void OnPurchased(const ProductData& product);

    std::string productId;
    IAPCurrency currency{};
    std::string value;
    Ref<ButtonIAP> purchaseButton;
    Ref<Label> amountLabel;
    Ref<Object> firstPurchaseBadge;
    Ref<Label> firstPurchaseLabel;
    bool showValue = true;
    LocalizedString firstTimePrefixL, bonusL, valueL;
    EDITOR_FIELDS(CurrencyShopItem, Component, productId, currency, value, purchaseButton, amountLabel,
                  firstPurchaseBadge, firstPurchaseLabel, showValue, firstTimePrefixL, bonusL, valueL)
    bool firstPurchaseLayoutActive = false;
};
ENUM_NAMES(CurrencyShopItem::IAPCurrency, Gold, LevelTickets)

class CurrencyShopItemManager : public Component {
public:
    int GetIndex(Ref<CurrencyShopItem> item) const;

private:
    std::vector<Ref<CurrencyShopItem>> shopItems;
    EDITOR_FIELDS(CurrencyShopItemManager, Component, shopItems)
};

}  // namespace Zandrel
