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
    void ShowOffer(bool runs);
    void EndHighlight(float fade);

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

}  // namespace Zandrel
