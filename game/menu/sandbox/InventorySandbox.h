#pragma once

#include "engine/Scrolling.h"
#include "game/menu/sandbox/UpgradePanelsSandbox.h"

namespace Zandrel {

/// A weapon or power-up, in the look that it has in the playground.
class InventoryWeaponElementSandbox : public Component {
public:
    Event<Ref<WeaponData>> OnElementClicked;
    void Initialize(Ref<WeaponData> weapon);
    void UpdateSelectedLabel(bool selected) { _selectedBadge->SetActive(selected); }
    Ref<WeaponData> AssignedWeaponData() const { return assignedWeaponData; }
    void OnButtonClick();

private:
    void UpdatePreview();
    void OnCustomizationSelected(Ref<WeaponCustomization>) { UpdatePreview(); }
    void OnSlotChanged(int) { UpdatePreview(); }
    Ref<Image> _backgroundImage, _previewImage;
    Ref<Object> _selectedBadge;
    EDITOR_FIELDS(InventoryWeaponElementSandbox, Component, _backgroundImage, _previewImage, _selectedBadge)
    OPERATIONS(OnButtonClick)
    Ref<WeaponData> assignedWeaponData;
};

/// All weapons and power-ups, whether the player owns them or not, and the panel of the one that he has tapped.
class InventorySandbox : public Component {
public:
    void ApplySavedScrollPosition();
    void StoreCurrentScrollPosition();

protected:
    void OnCreated() override;
    void OnActivated() override { ApplySavedScrollPosition(); }
    void OnDeactivated() override { StoreCurrentScrollPosition(); }

private:
    void Add(Ref<WeaponData> weapon);
    void ShowBadges(Ref<WeaponData> selected);
    void OnElementClicked(Ref<WeaponData> weapon);
    void OnNewWeaponSelected(Ref<WeaponData> weapon);
    void OnWeaponSlotChanged(int slot);
    void OnWeaponUnequipped(int slot);

    Ref<Object> _normalWeaponContainerLayout, _powerupWeaponContainerLayout;
    Ref<WeaponUpgradeDisplaySandbox> _weaponUpgradeDisplaySandbox;
    Ref<ScrollView> scrollRect;
    Ref<InventoryWeaponElementSandbox> _weaponElementTemplate;
    Ref<ToggleWeaponAbilityContainer> _toggleWeaponAbilityContainer;
    EDITOR_FIELDS(InventorySandbox, Component, _normalWeaponContainerLayout, _powerupWeaponContainerLayout,
                  _weaponUpgradeDisplaySandbox, scrollRect, _weaponElementTemplate, _toggleWeaponAbilityContainer)
    std::vector<Ref<InventoryWeaponElementSandbox>> instantiatedElements;
};

}  // namespace Zandrel
