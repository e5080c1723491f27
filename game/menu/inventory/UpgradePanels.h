#pragma once

#include "game/collection/BackgroundData.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/inventory/Skins.h"
#include "game/menu/inventory/UpgradeTabs.h"

namespace Zandrel {

/// How a panel looks for items of a tier.
struct UpgradeStyle {
    TierData::Type tierType{};
    Ref<Picture> tierFrameImage, tabBarSprite, mirrorIcon;
    RECORD_FIELDS(Style, tierType, tierFrameImage, tabBarSprite, mirrorIcon)
};

/// An item in full: its tier, and tabs for levels, looks and abilities.
class UpgradePanel : public Component {
protected:
    void ShowHeader(const AdvancedUnlockable& item);
    void ShowLevelTab();
    const UpgradeStyle& StyleOf(TierData::Type tier) const;
    Ref<Label> tierText;
    Ref<Image> tierFrameImage;
    Ref<TabBar> tabBar;
    Ref<Button> levelTabBarButton;

private:
    Ref<Label> itemName;
    std::vector<UpgradeStyle> displayStyles;
    EDITOR_FIELDS(UpgradePanel, Component, itemName, displayStyles, tierText, tierFrameImage, tabBar, levelTabBarButton)
};

/// Of a weapon; says what a copycat copies.
class WeaponPanel : public UpgradePanel {
protected:
    void OnStarted() override;
    void SetMirrorIconActiveAndUpdate();
    Ref<WeaponData> assignedWeaponData;

private:
    Ref<Image> dynamicMirrorIconImage, dynamicMirrorWeaponImage;
    EDITOR_FIELDS(WeaponPanel, UpgradePanel, dynamicMirrorIconImage, dynamicMirrorWeaponImage)
};

class WeaponUpgradeDisplay : public WeaponPanel {
public:
    void Initialize(Ref<WeaponData> weapon, CustomizationAdBuyButton::Source source,
                    Callback<> onUnlockButtonClick = {});
    void Uninitialize();

private:
    Ref<WeaponLevelTab> weaponLevelTab;
    Ref<WeaponSkinsTab> weaponSkinsTab;
    Ref<WeaponAbilityTab> weaponAbilityTab;
    EDITOR_FIELDS(WeaponUpgradeDisplay, WeaponPanel, weaponLevelTab, weaponSkinsTab, weaponAbilityTab)
};

class BoxUpgradeDisplay : public UpgradePanel {
public:
    void Initialize(Ref<BoxData> box, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick = {});
    void Uninitialize();

private:
    Ref<Object> dynamicMirrorIconImageObject;
    Ref<BoxLevelTab> boxLevelTab;
    Ref<BoxSkinsTab> boxSkinsTab;
    Ref<Object> boxDescription;
    EDITOR_FIELDS(BoxUpgradeDisplay, UpgradePanel, dynamicMirrorIconImageObject, boxLevelTab, boxSkinsTab,
                  boxDescription)
};

class BackgroundUpgradeDisplay : public UpgradePanel {
public:
    void Initialize(Ref<BackgroundData> scenery, CustomizationAdBuyButton::Source source,
                    Callback<> onUnlockButtonClick = {});
    void Uninitialize();

private:
    Ref<Button> abilityTabBarButton;
    Ref<Object> dynamicMirrorIconImageObject;
    Ref<BackgroundSkinsTab> backgroundSkinsTab;
    EDITOR_FIELDS(BackgroundUpgradeDisplay, UpgradePanel, abilityTabBarButton, dynamicMirrorIconImageObject,
                  backgroundSkinsTab)
};

/// The panel of one weapon, from anywhere.
class WeaponUpgradePopup : public UIPopup {
public:
    static void Open(Ref<WeaponData> weapon);
    void Initialize(Ref<WeaponData> weapon);
    bool ShowGoldDisplay() const override { return true; }
    bool ShowAbilityTokens() const override { return assignedWeaponData && assignedWeaponData->HasWeaponAbility(); }
    bool ShowEvolutionTokens() const override {
        return assignedWeaponData && assignedWeaponData->HasPowerupEvolution();
    }

private:
    struct Style {
        TierData::Type TierType{};
        Ref<Picture> PopupPanelSprite;
        RECORD_FIELDS(Style, TierType, PopupPanelSprite)
    };
    Ref<WeaponUpgradeDisplay> weaponUpgradeDisplay;
    Ref<Image> panelImage;
    std::vector<Style> styles;
    EDITOR_FIELDS(WeaponUpgradePopup, UIPopup, weaponUpgradeDisplay, panelImage, styles)
    Ref<WeaponData> assignedWeaponData;
};

}  // namespace Zandrel
