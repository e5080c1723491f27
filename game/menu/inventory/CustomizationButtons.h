#pragma once

#include "engine/Label.h"
#include "game/collection/Customizable.h"
#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/ads/AdManager.h"

namespace Zandrel {

class AdLimitPopup;
class NotEnoughGoldPopup;
class WeaponCustomization;

/// Buttons that act on one look of an item: this one buys it.
class CustomizationBuyButton : public ButtonDisabable {
public:
    Event<> OnUnlocked;
    void InvokeOnUnlocked() { OnUnlocked.Raise(); }
    EDITOR_FIELDS(CustomizationBuyButton, ButtonDisabable)
};

/// For gold.
class CustomizationGoldBuyButton : public CustomizationBuyButton {
public:
    Ref<CustomizationGoldBuyButton> Initialize(Ref<Customization> customization);

protected:
    void OnStarted() override;

private:
    void BuyUnlockable();
    void PurchaseItem();

    Ref<Label> upgradePriceText;
    Ref<NotEnoughGoldPopup> notEnoughGoldPopup;
    EDITOR_FIELDS(CustomizationGoldBuyButton, CustomizationBuyButton, upgradePriceText, notEnoughGoldPopup)
    Ref<Customization> assignedCustomization;
};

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
    virtual Ref<CustomizationAdBuyButton> Initialize(Ref<Customization> customization, Source source);

protected:
    virtual void WatchAd();
    /// Counts for the look. Its button may have gone by then, or show another one.
    static void AdReward(Ref<Customization> look, Source source, Ref<CustomizationAdBuyButton> button);
    static void UnlockItem(Ref<Customization> look, Source source, Ref<CustomizationAdBuyButton> button);
    void ShowCount();

    Ref<Label> adsAmountText;
    Ref<Customization> assignedCustomization;
    Source source{};

private:
    EDITOR_FIELDS(CustomizationAdBuyButton, CustomizationBuyButton, adsAmountText)
    bool listens = false;
};
ENUM_NAMES(CustomizationAdBuyButton::Source, WeaponOverviewPopup, OfferPopupGameOver, OfferPopupMenu, WeaponPath,
           InventoryUpgradePanel, PopupUpgradePanel, OfferPopupCodeField, OfferPopupWeaponUnlocked,
           SpecialAdOfferMenuQueue, SpecialAdOfferMenuSidebar)

/// The same with a daily limit for weapons, and free for who has the pass.
class AdBuyButton : public CustomizationAdBuyButton {
public:
    Event<Ref<UIPopup>> OnAdLimitPopup;
    bool AllowForFreeWithPremium = true;
    Ref<CustomizationAdBuyButton> Initialize(Ref<Customization> customization, Source source) override;

protected:
    void OnStarted() override;
    void WatchAd() override;

private:
    int AdsTodayWatched() const;
    void ShowPrice();
    void UpdateState(Ref<WeaponCustomization> watched);

    Ref<Label> freeText;
    Ref<AdLimitPopup> adLimitPopup;
    bool debugTimeout = false;
    int debugTimeoutSeconds = 0;
    EDITOR_FIELDS(AdBuyButton, CustomizationAdBuyButton, freeText, adLimitPopup, debugTimeout, debugTimeoutSeconds)
    Ref<WeaponCustomization> assignedWeaponCustomization;
};

/// Puts it on.
class CustomizationSelectButton : public ButtonDisabable {
public:
    Ref<CustomizationSelectButton> Initialize(Ref<Customization> customization);
    /// A whole set at once.
    void SetCustomizationsToSelect(std::vector<Ref<Customization>> customizations) {
        assignedCustomizations = std::move(customizations);
    }

private:
    void SelectAssignedCustomization();
    bool onlySelectBase = false;
    EDITOR_FIELDS(CustomizationSelectButton, ButtonDisabable, onlySelectBase)
    std::vector<Ref<Customization>> assignedCustomizations;
    Ref<Customization> assignedCustomization;
    bool listens = false;
};

/// Leads to where a locked one can be had.
class CustomizationUnlockInfoButton : public ButtonDisabable {
public:
    Ref<CustomizationUnlockInfoButton> Initialize(Ref<Customization> customization,
                                                  Callback<> onUnlockButtonClick = {});

protected:
    void OnStarted() override;

private:
    void GoToWeaponUnlockPlace();
    Ref<Object> freeBadge, secretBadge, vipBadge;
    LocalizedString dateFormatL, eventDateRangeL;
    EDITOR_FIELDS(CustomizationUnlockInfoButton, ButtonDisabable, freeBadge, secretBadge, vipBadge, dateFormatL,
                  eventDateRangeL)
    Ref<Customization> assignedCustomization;
    Callback<> clicked;
};

}  // namespace Zandrel
