#include "game/menu/sandbox/InventorySandbox.h"

#include "game/collection/Database.h"
#include "game/foundation/CLogger.h"
#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

COMPONENT(InventoryWeaponElementSandbox);
COMPONENT(InventorySandbox);

namespace {
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
}  // namespace

// --- a weapon

void InventoryWeaponElementSandbox::Initialize(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    _backgroundImage->picture = weapon->Tier()->OverviewElementBackground();
    SandboxManager::OnNewWeaponCustomizationSelected.Add(this, &InventoryWeaponElementSandbox::OnCustomizationSelected);
    SandboxManager::OnWeaponSlotChanged.Add(this, &InventoryWeaponElementSandbox::OnSlotChanged);
    SandboxManager::OnWeaponUnequipped.Add(this, &InventoryWeaponElementSandbox::OnSlotChanged);
    UpdatePreview();
}

void InventoryWeaponElementSandbox::UpdatePreview() {
    Ref<WeaponCustomization> worn = SandboxSlots::SkinOf(*assignedWeaponData);
    _previewImage->picture = (worn ? worn : assignedWeaponData->GetDefaultWeaponCustomization())->PreviewImage();
}

void InventoryWeaponElementSandbox::OnButtonClick() {
    Session()->FocusedSandboxInventoryWeapon = assignedWeaponData;
    OnElementClicked.Raise(assignedWeaponData);
}

// --- all of them

void InventorySandbox::OnCreated() {
    SandboxManager::OnNewWeaponSelected.Add(this, &InventorySandbox::OnNewWeaponSelected);
    SandboxManager::OnWeaponSlotChanged.Add(this, &InventorySandbox::OnWeaponSlotChanged);
    SandboxManager::OnWeaponUnequipped.Add(this, &InventorySandbox::OnWeaponUnequipped);
    for (Ref<WeaponData> weapon : Database::GetVisibleWeapons()) Add(weapon);
    Ref<WeaponData> selected = SandboxWeaponManager::Instance()->SelectedSandboxWeapon();
    ShowBadges(selected);
    selected ? _weaponUpgradeDisplaySandbox->Initialize(selected) : _weaponUpgradeDisplaySandbox->HideAllTabs();
}

void InventorySandbox::Add(Ref<WeaponData> weapon) {
    Ref<InventoryWeaponElementSandbox> element = Instantiate(
        _weaponElementTemplate, weapon->IsPowerup() ? _powerupWeaponContainerLayout : _normalWeaponContainerLayout);
    element->Initialize(weapon);
    element->OnElementClicked.Add(this, &InventorySandbox::OnElementClicked);
    instantiatedElements.push_back(element);
}

void InventorySandbox::ShowBadges(Ref<WeaponData> selected) {
    for (Ref<InventoryWeaponElementSandbox> each : instantiatedElements) {
        each->UpdateSelectedLabel(selected && each->AssignedWeaponData()->Id() == selected->Id());
    }
}

void InventorySandbox::OnElementClicked(Ref<WeaponData> weapon) {
    _weaponUpgradeDisplaySandbox->Initialize(weapon);
    SandboxSlots::SkinOf(*weapon) ? _toggleWeaponAbilityContainer->ShowAbilityToggleUI()
                                  : _toggleWeaponAbilityContainer->HideAbilityToggleUI();
}

void InventorySandbox::OnNewWeaponSelected(Ref<WeaponData> weapon) {
    CLogger::Log("New weapon selected");
    ShowBadges(weapon);
}

void InventorySandbox::OnWeaponSlotChanged(int slot) {
    Ref<WeaponCustomization> skin = SandboxSlots::SkinAt(slot);
    Ref<WeaponData> weapon = skin ? skin->GetWeaponData() : Ref<WeaponData>();
    Session()->FocusedSandboxInventoryWeapon = weapon;
    ShowBadges(weapon);
    if (weapon) _weaponUpgradeDisplaySandbox->Initialize(weapon);
}

void InventorySandbox::OnWeaponUnequipped(int) {
    if (!SandboxWeaponManager::Instance()->SelectedSandboxWeapon()) ShowBadges({});
}

// --- where the player was

void InventorySandbox::ApplySavedScrollPosition() {
    scrollRect->SetPlace(1 - Session()->InventoryScrollVerticalNormalized);
}
void InventorySandbox::StoreCurrentScrollPosition() {
    if (Session()) Session()->InventoryScrollVerticalNormalized = 1 - scrollRect->Place();
}

}  // namespace Zandrel
