#include "game/menu/inventory/CustomizationButtons.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/LimitedEventData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CustomizationBuyButton);
COMPONENT(CustomizationGoldBuyButton);
COMPONENT(CustomizationSelectButton);
COMPONENT(CustomizationUnlockInfoButton);

// --- for gold

Ref<CustomizationGoldBuyButton> CustomizationGoldBuyButton::Initialize(Ref<Customization> customization) {
    assignedCustomization = customization;
    Write(upgradePriceText, ExtensionMethods::FormatWithSeparators(customization->ItemPrice()));
    return this;
}

void CustomizationGoldBuyButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationGoldBuyButton::BuyUnlockable);
}

void CustomizationGoldBuyButton::BuyUnlockable() {
    if (!assignedCustomization || assignedCustomization->IsUnlocked()) return;
    if (GoldManager::Instance()->TrySpendValue(assignedCustomization->ItemPrice())) return PurchaseItem();
    DisplayManager::Instance()->CreatePopup(notEnoughGoldPopup);
}

void CustomizationGoldBuyButton::PurchaseItem() {
    assignedCustomization->SaveAsUnlocked();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Purchase);
    ShowcasePopup::Open(assignedCustomization);
    DataManager::SaveSavefile();
    OnUnlocked.Raise();
}

// --- to put it on

Ref<CustomizationSelectButton> CustomizationSelectButton::Initialize(Ref<Customization> customization) {
    assignedCustomization = customization;
    return this;
}

void CustomizationSelectButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationSelectButton::SelectAssignedCustomization);
}

void CustomizationSelectButton::SelectAssignedCustomization() {
    if (!assignedCustomization || !assignedCustomization->IsUnlocked()) return;
    if (!onlySelectBase) {
        if (assignedCustomizations.empty()) assignedCustomization->SaveAsSelected();
        for (Ref<Customization> each : assignedCustomizations) each->SaveAsSelected();
    }
    assignedCustomization->BelongsTo()->SaveAsSelected();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Select);
}

// --- how to get it

Ref<CustomizationUnlockInfoButton> CustomizationUnlockInfoButton::Initialize(Ref<Customization> customization,
                                                                             Callback<> onUnlockButtonClick) {
    assignedCustomization = customization;
    clicked = onUnlockButtonClick;
    freeBadge->SetActive(customization->IsFree());
    secretBadge->SetActive(customization->IsCodeItem());
    vipBadge->SetActive(customization->IsUnlockableThroughBundle());
    return this;
}

void CustomizationUnlockInfoButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationUnlockInfoButton::GoToWeaponUnlockPlace);
}

void CustomizationUnlockInfoButton::GoToWeaponUnlockPlace() {
    Ref<Customization> item = assignedCustomization;
    clicked();
    Ref<DisplayManager> displays = DisplayManager::Instance();
    Ref<WeaponCustomization> skin = item.As<WeaponCustomization>();
    if (skin && skin->RequiredPlayerLevel() > 0) {
        MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(skin->GetWeaponData());
    } else if (Ref<Object> popup =
                   item->HasSpecialUnlockCondition() ? item->SpecialUnlockConditionPopup() : Ref<Object>()) {
        Ref<UIPopup> condition = popup->Find<UIPopup>();
        if (!displays->IsPopupOfClassShowing(condition->GetClass())) displays->CreatePopup(condition);
    } else if (item->IsUnlockableThroughBundle()) {
        MenuScreenTabManager::OpenShopFromAnywhere(Shop::Section::Offers, item->BundleProduct());
    } else if (item->IsOnlyAvailableDuringEvent()) {
        Ref<LimitedEventData> event = item->OnlyAvailableDuringEventData();
        if (event->IsActiveNow()) return MenuScreenTabManager::OpenEventMenuFromAnywhere();
        std::string range = event->GetLocalizedDateRange(dateFormatL.Value(), eventDateRangeL.Value());
        displays->CreateTextPopup(item->SpecialUnlockConditionInfo().With("$eventTime", range), true);
    } else {
        displays->CreateTextPopup("Error: unkown unlock conditon", true);
    }
}

}  // namespace Zandrel
