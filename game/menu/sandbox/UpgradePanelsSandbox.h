#pragma once

#include "game/menu/inventory/UpgradePanels.h"
#include "game/menu/sandbox/WeaponTabsSandbox.h"

namespace Zandrel {

/// A weapon in the playground, with switches for the place that is chosen. Hides itself while there is nothing to set.
class WeaponUpgradeDisplaySandbox : public WeaponPanel {
public:
    /// The first time it shows what the player has looked at last, if there is anything.
    void Initialize(Ref<WeaponData> weapon);
    void HideAllTabs() { SetShown(false); }

protected:
    void OnCreated() override;

private:
    void SetShown(bool on);
    void RefreshToggles();
    void ShowToggles(bool on);
    void OnTabChanged(int tab);
    void OnWeaponCustomizationSelected(Ref<WeaponCustomization>) { ShowToggles(true); }
    void OnWeaponUnequipped(int slot);
    void OnWeaponSlotChanged(int slot);

    Ref<WeaponLevelTabSandbox> weaponLevelTabSandbox;
    Ref<WeaponSkinsTabSandbox> weaponSkinsTabSandbox;
    Ref<WeaponAbilityTabSandbox> weaponAbilityTabSandbox;
    Ref<Toggle> autoFireToggle, lockRotationToggle;
    EDITOR_FIELDS(WeaponUpgradeDisplaySandbox, WeaponPanel, weaponLevelTabSandbox, weaponSkinsTabSandbox,
                  weaponAbilityTabSandbox, autoFireToggle, lockRotationToggle)
};

/// A kind of box: only its look can be chosen.
class BoxUpgradeDisplaySandbox : public UpgradePanel {
public:
    void Initialize(Ref<BoxData> box);
    void Uninitialize();

private:
    Ref<Object> dynamicMirrorIconImageObject;
    Ref<BoxSkinsTabSandbox> boxSkinsTabSandbox;
    Ref<Button> abilityTabBarButton;
    Ref<Object> boxDescription;
    EDITOR_FIELDS(BoxUpgradeDisplaySandbox, UpgradePanel, dynamicMirrorIconImageObject, boxSkinsTabSandbox,
                  abilityTabBarButton, boxDescription)
};

class BackgroundUpgradeDisplaySandbox : public UpgradePanel {
public:
    void Initialize(Ref<BackgroundData> scenery);
    void Uninitialize() { backgroundSkinsTabSandbox->Uninitialize(); }

private:
    Ref<BackgroundSkinsTabSandbox> backgroundSkinsTabSandbox;
    Ref<Button> abilityTabBarButton;
    EDITOR_FIELDS(BackgroundUpgradeDisplaySandbox, UpgradePanel, backgroundSkinsTabSandbox, abilityTabBarButton)
};

}  // namespace Zandrel
