#pragma once

#include "game/menu/inventory/UpgradeTabs.h"
#include "game/menu/sandbox/SandboxSkins.h"

namespace Zandrel {

/// A weapon in the look that it has in the playground.
class WeaponPreviewDisplaySandbox : public WeaponPreviewDisplay {
protected:
    Ref<WeaponCustomization> LookOf(const WeaponData& weapon) const override;
    EDITOR_FIELDS(WeaponPreviewDisplaySandbox, WeaponPreviewDisplay)
};

/// Takes the weapon into the present place or puts it away, and chooses the level of that place freely.
class WeaponLevelTabSandbox : public Component {
public:
    void Initialize(Ref<WeaponData> weapon);
    void Uninitialize();
    void ChangeSandboxWeaponLevel(int amount);

private:
    void RefreshSandboxWeaponLevelDisplay();
    void ShowActionButton();
    void OnNewWeaponSelected(Ref<WeaponData> weapon);
    void OnWeaponSlotChanged(int slot);
    void OnWeaponUnequipped(int) { ShowActionButton(); }
    int PresentLevel() const;

    Ref<WeaponPreviewDisplaySandbox> weaponPreviewDisplaySandbox;
    Ref<LevelableDisplay> levelableDisplay;
    Ref<CustomizationSelectButtonSandbox> selectButtonSandboxTemplate, unequipButtonSandboxTemplate;
    EDITOR_FIELDS(WeaponLevelTabSandbox, Component, weaponPreviewDisplaySandbox, levelableDisplay,
                  selectButtonSandboxTemplate, unequipButtonSandboxTemplate)
    Ref<WeaponData> assignedWeaponData;
    Ref<ButtonDisabable> actionButton;
};

/// The switch for the ability of the weapon in the present place.
class ToggleWeaponAbilityContainer : public Component {
public:
    void ShowAbilityToggleUI();
    void HideAbilityToggleUI() { abilityToggleButtonObject->SetActive(false); }

private:
    Ref<Object> abilityToggleButtonObject;
    Ref<Animator> abilityToggleButtonAnimator;
    EDITOR_FIELDS(ToggleWeaponAbilityContainer, Component, abilityToggleButtonObject, abilityToggleButtonAnimator)
};

/// What the weapon can do besides, at its best.
class WeaponAbilityTabSandbox : public AbilityTab {
public:
    void Initialize(Ref<WeaponData> weapon);
    void Uninitialize();

private:
    void RefreshActionButtons();
    void OnWeaponCustomizationSelected(Ref<WeaponCustomization>) { RefreshActionButtons(); }
    void OnSlotChanged(int) { RefreshActionButtons(); }

    Ref<WeaponPreviewDisplaySandbox> weaponPreviewDisplaySandbox;
    Ref<ToggleWeaponAbilityContainer> toggleWeaponAbilityContainer;
    Ref<CustomizationSelectButtonSandbox> selectButtonSandboxTemplate;
    EDITOR_FIELDS(WeaponAbilityTabSandbox, AbilityTab, weaponPreviewDisplaySandbox, toggleWeaponAbilityContainer,
                  selectButtonSandboxTemplate)
    Ref<WeaponData> assignedWeaponData;
    Ref<ButtonDisabable> actionButton;
};

}  // namespace Zandrel
