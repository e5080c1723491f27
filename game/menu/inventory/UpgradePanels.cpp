#include "game/menu/inventory/UpgradePanels.h"

#include "game/collection/BackgroundData.h"
#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/popups/DisplayManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(UpgradePanel);
COMPONENT(WeaponPanel);
COMPONENT(WeaponUpgradeDisplay);
COMPONENT(BoxUpgradeDisplay);
COMPONENT(BackgroundUpgradeDisplay);
COMPONENT(WeaponUpgradePopup);

const UpgradeStyle& UpgradePanel::StyleOf(TierData::Type tier) const {
    auto found = std::find_if(displayStyles.begin(), displayStyles.end(),
                              [tier](const UpgradeStyle& each) { return each.tierType == tier; });
    return found == displayStyles.end() ? displayStyles.at(0) : *found;
}

void UpgradePanel::ShowHeader(const AdvancedUnlockable& item) {
    Ref<TierData> tier = item.Tier();
    Write(itemName, item.UnlockableName());
    const UpgradeStyle& style = StyleOf(tier->TierType());
    tierFrameImage->picture = style.tierFrameImage;
    tabBar->ChangeTabBarSprite(style.tabBarSprite);
    Write(tierText, tier->TierLocalized());
    tierText->SetColour(tier->Color());
}

/// The panels share their tabs, and the scenery has none for levels.
void UpgradePanel::ShowLevelTab() {
    bool wasHidden = !levelTabBarButton->object->IsActive();
    tabBar->ManipulateTabBarButton(levelTabBarButton, true);
    if (wasHidden) tabBar->SwitchToTab(0);
}

// --- a weapon

void WeaponPanel::OnStarted() { KeepUpToDate(this, &WeaponPanel::SetMirrorIconActiveAndUpdate); }

void WeaponPanel::SetMirrorIconActiveAndUpdate() {
    bool copies = assignedWeaponData && assignedWeaponData->Tier()->TierType() == TierData::Type::Dynamic;
    Ref<WeaponData> mirror = copies ? DynamicTierManager::Instance()->MirrorWeapon() : Ref<WeaponData>();
    dynamicMirrorIconImage->object->SetActive(static_cast<bool>(mirror));
    if (!mirror) return;
    dynamicMirrorIconImage->picture = StyleOf(mirror->Tier()->TierType()).mirrorIcon;
    dynamicMirrorWeaponImage->picture = mirror->GetDefaultWeaponCustomization()->PreviewImage();
}

void WeaponUpgradeDisplay::Initialize(Ref<WeaponData> weapon, CustomizationAdBuyButton::Source source,
                                      Callback<> onUnlockButtonClick) {
    Uninitialize();
    assignedWeaponData = weapon;
    ShowHeader(*weapon);
    ShowLevelTab();
    SetMirrorIconActiveAndUpdate();
    weaponLevelTab->Initialize(weapon, onUnlockButtonClick);
    weaponSkinsTab->Initialize(weapon, source, onUnlockButtonClick);
    weaponAbilityTab->Initialize(weapon);
}

void WeaponUpgradeDisplay::Uninitialize() {
    if (!assignedWeaponData) return;
    assignedWeaponData = {};
    weaponLevelTab->Uninitialize();
    weaponSkinsTab->Uninitialize();
    weaponAbilityTab->Uninitialize();
}

// --- a kind of box

void BoxUpgradeDisplay::Initialize(Ref<BoxData> box, CustomizationAdBuyButton::Source source,
                                   Callback<> onUnlockButtonClick) {
    ShowHeader(*box);
    ShowLevelTab();
    dynamicMirrorIconImageObject->SetActive(false);
    boxLevelTab->Initialize(box);
    boxSkinsTab->Initialize(box, source, onUnlockButtonClick);
}
void BoxUpgradeDisplay::Uninitialize() {
    boxDescription->SetActive(false);
    boxLevelTab->Uninitialize();
    boxSkinsTab->Uninitialize();
}

// --- the scenery

void BackgroundUpgradeDisplay::Initialize(Ref<BackgroundData> scenery, CustomizationAdBuyButton::Source source,
                                          Callback<> onUnlockButtonClick) {
    ShowHeader(*scenery);
    dynamicMirrorIconImageObject->SetActive(false);
    tabBar->SwitchToTab(1);
    tabBar->ManipulateTabBarButton(levelTabBarButton, false);
    tabBar->ManipulateTabBarButton(abilityTabBarButton, false);
    backgroundSkinsTab->Initialize(scenery, source, onUnlockButtonClick);
}
void BackgroundUpgradeDisplay::Uninitialize() { backgroundSkinsTab->Uninitialize(); }

// --- from anywhere

void WeaponUpgradePopup::Open(Ref<WeaponData> weapon) {
    DisplayManager::Instance()->CreatePopup<WeaponUpgradePopup>(PopupsUI::Type::WeaponUpgrade)->Initialize(weapon);
}

void WeaponUpgradePopup::Initialize(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    weaponUpgradeDisplay->Initialize(weapon, CustomizationAdBuyButton::Source::PopupUpgradePanel,
                                     For(this, [this] { Close(); }));
    for (const Style& each : styles) {
        if (each.TierType == weapon->Tier()->TierType()) panelImage->picture = each.PopupPanelSprite;
    }
    DisplayManager::Instance()->UpdateAdditionalOverlay(this, true);
}

}  // namespace Zandrel
