#pragma once

#include "game/collection/BackgroundData.h"
#include "game/menu/MenuScreen.h"
#include "game/menu/inventory/UpgradePanels.h"

namespace Zandrel {

/// A weapon or power-up of the collection.
class InventoryOverviewWeaponElement : public Component {
public:
    Event<Ref<WeaponData>> OnElementClicked;
    void Initialize(Ref<WeaponData> weapon);
    Ref<WeaponData> AssignedWeaponData() const { return assignedWeaponData; }
    void OnButtonClick() { OnElementClicked.Raise(assignedWeaponData); }

private:
    void Refresh();
    Ref<Image> _backgroundImage, _previewImage, _lockedOverlayImage;
    Ref<Object> _selectedBadge, _freeBadge, _secretBadge, _vipBadge;
    EDITOR_FIELDS(InventoryOverviewWeaponElement, Component, _backgroundImage, _previewImage, _lockedOverlayImage,
                  _selectedBadge, _freeBadge, _secretBadge, _vipBadge)
    OPERATIONS(OnButtonClick)
    Ref<WeaponData> assignedWeaponData;
};

/// A kind of box.
class InventoryOverviewBoxElement : public Component {
public:
    Event<Ref<BoxData>> OnElementClicked;
    void Initialize(Ref<BoxData> box);
    void OnButtonClick() { OnElementClicked.Raise(assignedBoxData); }

private:
    void UpdatePreviewImage() { _previewImage->picture = assignedBoxData->PreviewImage(); }
    Ref<Image> _backgroundImage, _previewImage;
    EDITOR_FIELDS(InventoryOverviewBoxElement, Component, _backgroundImage, _previewImage)
    OPERATIONS(OnButtonClick)
    Ref<BoxData> assignedBoxData;
};

/// The scenery.
class InventoryOverviewBackgroundElement : public Component {
public:
    Event<Ref<BackgroundData>> OnElementClicked;
    void Initialize(Ref<BackgroundData> scenery);
    void OnButtonClick() { OnElementClicked.Raise(assignedBackgroundData); }

private:
    void UpdateBackground();
    Ref<Image> _backgroundImage, _blueprintBackground, _backgroundGrid;
    EDITOR_FIELDS(InventoryOverviewBackgroundElement, Component, _backgroundImage, _blueprintBackground,
                  _backgroundGrid)
    OPERATIONS(OnButtonClick)
    Ref<BackgroundData> assignedBackgroundData;
};

/// Everything that the player has or can have, and beside it the panel of what he has tapped.
class InventoryOverview : public Component {
protected:
    void OnCreated() override;

private:
    void Add(Ref<WeaponData> weapon);
    void ShowCounts();
    template <class Panel, class Item>
    void Show(Ref<Panel> panel, Ref<Item> item);
    void ShowWeapon(Ref<WeaponData> weapon);
    void ShowBox(Ref<BoxData> box);
    void ShowScenery(Ref<BackgroundData> scenery);
    void OnNewWeaponUnlocked(Ref<WeaponData> weapon);
    void OnNewWeaponSelected(Ref<WeaponData> weapon);

    Ref<Object> _normalWeaponContainerLayout, _powerupWeaponContainerLayout, _boxesContainerLayout,
        _backgroundContainerLayout;
    Ref<WeaponUpgradeDisplay> _weaponUpgradeDisplay;
    Ref<BoxUpgradeDisplay> _boxUpgradeDisplay;
    Ref<BackgroundUpgradeDisplay> _backgroundUpgradeDisplay;
    Ref<TabBar> _upgradeDisplayTabBar;
    Ref<Object> shownFrame;  // around the tile of what the panel shows
    Ref<Label> weaponCount, powerupCount;
    Ref<InventoryOverviewWeaponElement> _weaponElementTemplate;
    Ref<InventoryOverviewBoxElement> _boxElementTemplate;
    Ref<InventoryOverviewBackgroundElement> _backgroundElementTemplate;
    EDITOR_FIELDS(InventoryOverview, Component, _normalWeaponContainerLayout, _powerupWeaponContainerLayout,
                  _boxesContainerLayout, _backgroundContainerLayout, _weaponUpgradeDisplay, _boxUpgradeDisplay,
                  _backgroundUpgradeDisplay, _upgradeDisplayTabBar, shownFrame, weaponCount, powerupCount,
                  _weaponElementTemplate, _boxElementTemplate, _backgroundElementTemplate)
    std::map<std::string, Ref<Object>> tiles;  // by the id of the item
    Callback<> release;                        // the panel that shows something
};

class InventoryMenuScreen : public MenuScreen {
    EDITOR_FIELDS(InventoryMenuScreen, MenuScreen)
};

class InventoryButton : public Component {
public:
    void OpenInventory();

private:
    EDITOR_FIELDS(InventoryButton, Component)
    OPERATIONS(OpenInventory)
};

}  // namespace Zandrel
