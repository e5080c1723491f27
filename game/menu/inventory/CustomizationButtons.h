#pragma once

#include "engine/Label.h"
#include "game/collection/Customizable.h"
#include "game/foundation/widgets/ButtonDisabable.h"

namespace Zandrel {

class NotEnoughGoldPopup;

/// Buttons that act on one look of an item: this one buys it.
class CustomizationBuyButton : public ButtonDisabable {
public:
    Event<> OnUnlocked;
    void InvokeOnUnlocked() { OnUnlocked.Raise(); }
    EDITOR_FIELDS(CustomizationBuyButton, ButtonDisabable)
    OPERATIONS(InvokeOnUnlocked)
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

/// Puts it on.
class CustomizationSelectButton : public ButtonDisabable {
public:
    Ref<CustomizationSelectButton> Initialize(Ref<Customization> customization);
    /// A whole set at once.
    void SetCustomizationsToSelect(std::vector<Ref<Customization>> customizations) {
        assignedCustomizations = std::move(customizations);
    }

protected:
    void OnStarted() override;

private:
    void SelectAssignedCustomization();
    bool onlySelectBase = false;
    EDITOR_FIELDS(CustomizationSelectButton, ButtonDisabable, onlySelectBase)
    std::vector<Ref<Customization>> assignedCustomizations;
    Ref<Customization> assignedCustomization;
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
