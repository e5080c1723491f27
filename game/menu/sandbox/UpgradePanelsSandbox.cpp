#include "game/menu/sandbox/UpgradePanelsSandbox.h"

#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

COMPONENT(WeaponUpgradeDisplaySandbox);
COMPONENT(BoxUpgradeDisplaySandbox);
COMPONENT(BackgroundUpgradeDisplaySandbox);

namespace {
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
}  // namespace

// --- a weapon

void WeaponUpgradeDisplaySandbox::OnCreated() {
    autoFireToggle->onChanged.Add(
        For(this, [](bool on) { SandboxWeaponManager::Instance()->SetAutoFireEnabled(SandboxSlots::Current(), on); }));
    lockRotationToggle->onChanged.Add(For(
        this, [](bool on) { SandboxWeaponManager::Instance()->SetLockRotationEnabled(SandboxSlots::Current(), on); }));
}

void WeaponUpgradeDisplaySandbox::Initialize(Ref<WeaponData> weapon) {
    if (!assignedWeaponData) {
        if (Session()->FocusedSandboxInventoryWeapon) weapon = Session()->FocusedSandboxInventoryWeapon;
        Session()->FocusedSandboxInventoryWeapon = weapon;
        tabBar->Initialize({}, 0);
        tabBar->OnTabChanged.Add(this, &WeaponUpgradeDisplaySandbox::OnTabChanged);
        SandboxManager::OnNewWeaponCustomizationSelected.Add(
            this, &WeaponUpgradeDisplaySandbox::OnWeaponCustomizationSelected);
        SandboxManager::OnWeaponUnequipped.Add(this, &WeaponUpgradeDisplaySandbox::OnWeaponUnequipped);
        SandboxManager::OnWeaponSlotChanged.Add(this, &WeaponUpgradeDisplaySandbox::OnWeaponSlotChanged);
    }
    assignedWeaponData = weapon;
    ShowHeader(*weapon);
    SetMirrorIconActiveAndUpdate();
    RefreshToggles();
    int tab = object->IsActive() ? Session()->ActiveWeaponUpgradeTabIndex : 0;  // hidden, it begins anew
    SetShown(true);
    tabBar->SwitchToTab(tab);  // a weapon without this tab leaves it again
    weaponLevelTabSandbox->Initialize(weapon);
    weaponSkinsTabSandbox->Initialize(weapon);
    weaponAbilityTabSandbox->Initialize(weapon);
}

void WeaponUpgradeDisplaySandbox::SetShown(bool on) { object->SetActive(on); }
void WeaponUpgradeDisplaySandbox::OnTabChanged(int tab) { Session()->ActiveWeaponUpgradeTabIndex = tab; }

void WeaponUpgradeDisplaySandbox::RefreshToggles() {
    ShowToggles(SandboxSlots::IsInCurrent(*assignedWeaponData));  // they are those of that place
}
void WeaponUpgradeDisplaySandbox::ShowToggles(bool on) {
    auto slot = static_cast<size_t>(SandboxSlots::Current());
    autoFireToggle->SetOnSilently(SandboxWeaponManager::AutoFireEnabledPerSlot.Get()[slot]);
    lockRotationToggle->SetOnSilently(SandboxWeaponManager::LockRotationEnabledPerSlot.Get()[slot]);
    for (Ref<Toggle> toggle : {autoFireToggle, lockRotationToggle}) toggle->object->Parent()->SetActive(on);
}

void WeaponUpgradeDisplaySandbox::OnWeaponUnequipped(int slot) {
    if (slot == SandboxSlots::Current()) ShowToggles(false);
    if (!SandboxSlots::SkinOf(*assignedWeaponData)) HideAllTabs();
}
void WeaponUpgradeDisplaySandbox::OnWeaponSlotChanged(int slot) {
    RefreshToggles();
    if (!SandboxSlots::SkinAt(slot)) HideAllTabs();
}

// --- a kind of box

void BoxUpgradeDisplaySandbox::Initialize(Ref<BoxData> box) {
    constexpr int kSkins = 1;
    ShowHeader(*box);
    tabBar->Initialize({}, kSkins);
    dynamicMirrorIconImageObject->SetActive(false);
    for (Ref<Button> other : {levelTabBarButton, abilityTabBarButton}) tabBar->ManipulateTabBarButton(other, false);
    boxSkinsTabSandbox->Initialize(box);
}
void BoxUpgradeDisplaySandbox::Uninitialize() {
    boxDescription->SetActive(false);
    boxSkinsTabSandbox->Uninitialize();
}

// --- the scenery

void BackgroundUpgradeDisplaySandbox::Initialize(Ref<BackgroundData> scenery) {
    constexpr int kSkins = 1;
    Session()->ActiveWeaponUpgradeTabIndex = Session()->ActiveBoxUpgradeTabIndex = 0;
    ShowHeader(*scenery);
    tabBar->Initialize({}, kSkins);
    for (Ref<Button> other : {levelTabBarButton, abilityTabBarButton}) tabBar->ManipulateTabBarButton(other, false);
    backgroundSkinsTabSandbox->Initialize(scenery);
}

}  // namespace Zandrel
