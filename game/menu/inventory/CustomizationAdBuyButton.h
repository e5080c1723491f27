#pragma once

#include "game/menu/ads/AdManager.h"
#include "game/menu/inventory/CustomizationButtons.h"

namespace Zandrel {

class AdLimitPopup;
class BackgroundUnlockedPopup;
class BoxUnlockedPopup;
class WeaponCustomization;
class WeaponUnlockedPopup;

/// For a number of advertisements. What has been watched stands in the save, so that all its buttons show the same.
class CustomizationAdBuyButton : public CustomizationBuyButton {
public:
    /// Where it stands, for statistics.
    enum class Source {
        WeaponOverviewPopup,
        OfferPopupGameOver,
        OfferPopupMenu,
        WeaponPath,
        InventoryUpgradePanel,
        PopupUpgradePanel,
        OfferPopupCodeField,
        OfferPopupWeaponUnlocked,
        SpecialAdOfferMenuQueue,
        SpecialAdOfferMenuSidebar
    };
    Event<> OnAdButtonClicked, OnAdWatched, WillUnlock;
    void InvokeOnAdButtonClickedEvent() { OnAdButtonClicked.Raise(); }
    Ref<CustomizationAdBuyButton> Initialize(Ref<Customization> customization, Source source);

protected:
    void OnStarted() override;
    virtual void ShowPrice();
    virtual void WatchAd();
    /// Counts for the look. Its button may have gone by then, or show another one.
    static void AdReward(Ref<Customization> look, Source source, Ref<CustomizationAdBuyButton> button);
    static void UnlockItem(Ref<Customization> look, Source source, Ref<CustomizationAdBuyButton> button);

    Ref<Label> adsAmountText;
    Ref<Customization> assignedCustomization;
    Source source{};

private:
    EDITOR_FIELDS(CustomizationAdBuyButton, CustomizationBuyButton, adsAmountText)
    OPERATIONS(InvokeOnAdButtonClickedEvent)
};
ENUM_NAMES(CustomizationAdBuyButton::Source, WeaponOverviewPopup, OfferPopupGameOver, OfferPopupMenu, WeaponPath,
           InventoryUpgradePanel, PopupUpgradePanel, OfferPopupCodeField, OfferPopupWeaponUnlocked,
           SpecialAdOfferMenuQueue, SpecialAdOfferMenuSidebar)

/// The same with a daily limit for weapons, and free for who has the pass.
class AdBuyButton : public CustomizationAdBuyButton {
public:
    Event<Ref<UIPopup>> OnAdLimitPopup;
    bool AllowForFreeWithPremium = true;

protected:
    void OnStarted() override;
    void ShowPrice() override;
    void WatchAd() override;

private:
    Ref<Label> freeText;
    Ref<AdLimitPopup> adLimitPopup;
    bool debugTimeout = false;  ///< the limit of all weapons lasts so many seconds, in place of hours
    int debugTimeoutSeconds = 30;
    EDITOR_FIELDS(AdBuyButton, CustomizationAdBuyButton, freeText, adLimitPopup, debugTimeout, debugTimeoutSeconds)
};

}  // namespace Zandrel
