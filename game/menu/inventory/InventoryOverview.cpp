#include "game/menu/inventory/InventoryOverview.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/Database.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/menu/MenuScreenTabManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(InventoryOverviewWeaponElement);
COMPONENT(InventoryOverviewBoxElement);
COMPONENT(InventoryOverviewBackgroundElement);
COMPONENT(InventoryOverview);
COMPONENT(InventoryMenuScreen);
COMPONENT(InventoryButton);

void InventoryButton::OpenInventory() { MenuScreenTabManager::Instance()->OpenInventory(); }

// --- the things

void InventoryOverviewWeaponElement::Initialize(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    object->SetName(weapon->TrackingName());  // scripts find it by this
    _backgroundImage->picture = _lockedOverlayImage->picture = weapon->Tier()->OverviewElementBackground();
    KeepUpToDate(this, &InventoryOverviewWeaponElement::Refresh);
}

void InventoryOverviewWeaponElement::Refresh() {
    const WeaponData& weapon = *assignedWeaponData;
    bool locked = !weapon.IsUnlocked();
    _previewImage->picture = weapon.PreviewImage();
    _lockedOverlayImage->object->SetActive(locked);
    _selectedBadge->SetActive(!weapon.IsPowerup() && weapon.IsSelected());
    _freeBadge->SetActive(locked && weapon.IsFree());
    _secretBadge->SetActive(locked && weapon.IsCodeItem());
    _vipBadge->SetActive(locked && weapon.IsUnlockableThroughBundle());
}

void InventoryOverviewBoxElement::Initialize(Ref<BoxData> box) {
    assignedBoxData = box;
    _backgroundImage->picture = box->Tier()->OverviewElementBackground();
    KeepUpToDate(this, &InventoryOverviewBoxElement::UpdatePreviewImage);
}

void InventoryOverviewBackgroundElement::Initialize(Ref<BackgroundData> scenery) {
    assignedBackgroundData = scenery;
    _backgroundImage->picture = scenery->Tier()->OverviewElementBackground();
    KeepUpToDate(this, &InventoryOverviewBackgroundElement::UpdateBackground);
}
void InventoryOverviewBackgroundElement::UpdateBackground() {
    WeaponPreview::ShowScenery(*assignedBackgroundData->GetSelectedOrDefaultBackgroundCustomization(),
                               _blueprintBackground, _backgroundGrid);
}

// --- all of them

void InventoryOverview::OnCreated() {
    WeaponData::OnNewUnlocked.Add(this, &InventoryOverview::OnNewWeaponUnlocked);
    WeaponData::OnNewSelected.Add(this, &InventoryOverview::OnNewWeaponSelected);
    for (Ref<WeaponData> weapon : Database::GetVisibleWeapons()) Add(weapon);
    for (Ref<BoxData> box : Database::GetBoxesByTier()) {
        Ref<InventoryOverviewBoxElement> element = Instantiate(_boxElementTemplate, _boxesContainerLayout);
        element->Initialize(box);
        tiles[box->Id()] = Ref<Object>(element->object);
        element->OnElementClicked.Add(this, &InventoryOverview::ShowBox);
    }
    Ref<InventoryOverviewBackgroundElement> scenery =
        Instantiate(_backgroundElementTemplate, _backgroundContainerLayout);
    scenery->Initialize(Database::GetBackgroundData());
    tiles[Database::GetBackgroundData()->Id()] = Ref<Object>(scenery->object);
    scenery->OnElementClicked.Add(this, &InventoryOverview::ShowScenery);
    KeepUpToDate(this, &InventoryOverview::ShowCounts);
}

void InventoryOverview::Add(Ref<WeaponData> weapon) {
    Ref<InventoryOverviewWeaponElement> element = Instantiate(
        _weaponElementTemplate, weapon->IsPowerup() ? _powerupWeaponContainerLayout : _normalWeaponContainerLayout);
    element->Initialize(weapon);
    tiles[weapon->Id()] = Ref<Object>(element->object);
    element->OnElementClicked.Add(this, &InventoryOverview::ShowWeapon);
    if (!weapon->IsPowerup() && weapon->IsSelected()) ShowWeapon(weapon);
}

void InventoryOverview::ShowCounts() {
    for (auto [list, count] : {std::pair(_normalWeaponContainerLayout, weaponCount),
                               std::pair(_powerupWeaponContainerLayout, powerupCount)}) {
        auto all = list->FindAllInChildren<InventoryOverviewWeaponElement>(true);
        auto owned =
            std::count_if(all.begin(), all.end(), [](auto& tile) { return tile->AssignedWeaponData()->IsUnlocked(); });
        Write(count, std::to_string(owned) + " / " + std::to_string(all.size()));
    }
}

// --- one panel at a time

template <class Panel, class Item>
void InventoryOverview::Show(Ref<Panel> panel, Ref<Item> item) {
    release();
    release = For(this, [panel] { panel->Uninitialize(); });
    Ref<Object> tile = tiles[item->Id()];
    shownFrame->SetActive(static_cast<bool>(tile));
    if (tile) shownFrame->SetParent(tile, Keep::Local);
    panel->Initialize(item, CustomizationAdBuyButton::Source::InventoryUpgradePanel);
}

void InventoryOverview::ShowWeapon(Ref<WeaponData> weapon) { Show(_weaponUpgradeDisplay, weapon); }
void InventoryOverview::ShowBox(Ref<BoxData> box) { Show(_boxUpgradeDisplay, box); }
void InventoryOverview::ShowScenery(Ref<BackgroundData> scenery) { Show(_backgroundUpgradeDisplay, scenery); }

void InventoryOverview::OnNewWeaponUnlocked(Ref<WeaponData> weapon) {
    if (weapon->IsHiddenUnlockable()) Add(weapon);
}

void InventoryOverview::OnNewWeaponSelected(Ref<WeaponData> weapon) {
    if (weapon->IsPowerup()) return;
    ShowWeapon(weapon);
    _upgradeDisplayTabBar->SwitchToTab(0);
}

}  // namespace Zandrel
