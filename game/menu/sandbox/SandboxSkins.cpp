#include "game/menu/sandbox/SandboxSkins.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/CustomizationTheme.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/inventory/CustomizationThemeButton.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

COMPONENT(CustomizationSelectButtonSandbox);
COMPONENT(CustomizationContainerSandbox);
COMPONENT(WeaponCustomizationContainerSandbox);
COMPONENT(BoxCustomizationContainerSandbox);
COMPONENT(BackgroundCustomizationContainerSandbox);
COMPONENT(CustomizableDisplaySandbox);
COMPONENT(WeaponCustomizableDisplaySandbox);
COMPONENT(BoxCustomizableDisplaySandbox);
COMPONENT(BackgroundCustomizableDisplaySandbox);
COMPONENT(SkinsTabSandbox);
COMPONENT(WeaponSkinsTabSandbox);
COMPONENT(BoxSkinsTabSandbox);
COMPONENT(BackgroundSkinsTabSandbox);

namespace {
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
}  // namespace

// --- to put it on

Ref<CustomizationSelectButtonSandbox> CustomizationSelectButtonSandbox::Initialize(Ref<Customization> customization) {
    _assignedCustomization = customization;
    return this;
}

void CustomizationSelectButtonSandbox::SelectAssignedCustomization() {
    if (Ref<WeaponCustomization> skin = _assignedCustomization.As<WeaponCustomization>()) {
        Session()->FocusedSandboxInventoryWeapon = skin->GetWeaponData();
        SandboxManager::NotifyWeaponCustomizationSelected(skin);
        SandboxManager::NotifyWeaponSelected(skin->GetWeaponData());
    } else if (Ref<BoxCustomization> box = _assignedCustomization.As<BoxCustomization>()) {
        SandboxManager::NotifyBoxCustomizationSelected(box);
        SandboxManager::NotifyBoxSelected(box->GetBoxData());
    } else if (Ref<BackgroundCustomization> scenery = _assignedCustomization.As<BackgroundCustomization>()) {
        SandboxManager::NotifyBackgroundCustomizationSelected(scenery);
    }
    Sounds()->PlayAudioClip(SoundsUI::Sound::Select);
}

void CustomizationSelectButtonSandbox::UnequipAssignedCustomization() {
    SandboxManager::NotifyWeaponUnequipped(SandboxWeaponManager::Instance()->CurrentSelectedSlotIndex());
    Sounds()->PlayAudioClip(SoundsUI::Sound::Select);
}

// --- a tile

/// What the player tries on here isn't stored.
void CustomizationContainerSandbox::OnStarted() {
    SkinTile::OnStarted();
    SandboxManager::OnNewWeaponCustomizationSelected.Add(For(this, [this](auto) { Refresh(); }));
    SandboxManager::OnNewBoxCustomizationSelected.Add(For(this, [this](auto) { Refresh(); }));
    SandboxManager::OnNewBackgroundCustomizationSelected.Add(For(this, [this](auto) { Refresh(); }));
}

SkinTile::State CustomizationContainerSandbox::PresentState() const {
    bool worn = false;
    if (AssignedCustomization.As<WeaponCustomization>()) {
        worn = AssignedCustomization == SandboxWeaponManager::Instance()->SelectedSandboxWeaponCustomization();
    } else if (Ref<BoxCustomization> box = AssignedCustomization.As<BoxCustomization>()) {
        worn = box == SandboxManager::Instance()->GetSelectedSandboxBoxCustomization(box->GetBoxData());
    } else {
        worn = AssignedCustomization == Session()->SelectedSandboxBackgroundCustomization;
    }
    return worn ? State::Selected : State::Selectable;
}

bool CustomizationContainerSandbox::IsWorn(const CustomizationTheme& theme) const {
    const std::vector<Ref<BoxCustomization>>& boxes = theme.BoxCustomizations();
    auto isWorn = [](Ref<BoxCustomization> skin) {
        return skin == SandboxManager::Instance()->GetSelectedSandboxBoxCustomization(skin->GetBoxData());
    };
    return theme.GetBackgroundCustomization() == Session()->SelectedSandboxBackgroundCustomization &&
           std::all_of(boxes.begin(), boxes.end(), isWorn);
}

void CustomizationContainerSandbox::ShowButtons(State state) {
    if (state == State::Selected) {
        AddButton(selectedButtonTemplate);
    } else {
        AddButton(selectButtonSandboxTemplate)->Initialize(AssignedCustomization);
    }
    AddThemeButton();
}

void BackgroundCustomizationContainerSandbox::ShowPicture() {
    CustomizationContainerSandbox::ShowPicture();
    WeaponPreview::ShowScenery(*AssignedCustomization.As<BackgroundCustomization>(), previewImage, backgroundGrid);
}

// --- the list

void CustomizableDisplaySandbox::Initialize(Ref<Customizable> customizable) {
    bool switched = assignedCustomizable && assignedCustomizable != customizable;
    assignedCustomizable = customizable;
    _customizationsScrollSnap->onCentred.Remove(this, &CustomizableDisplaySandbox::OnPanelCentered);
    Fill(customizable, [](Ref<SkinTile> tile, Ref<Customization> skin) {
        tile.As<CustomizationContainerSandbox>()->Initialize(skin);
    });
    int& focused = FocusedPanel();
    if (switched || focused < 0 || focused >= Count()) focused = Count() - 1;
    _customizationsScrollSnap->JumpTo(focused);
    _customizationsScrollSnap->onCentred.Add(this, &CustomizableDisplaySandbox::OnPanelCentered);
}

void CustomizableDisplaySandbox::Uninitialize() {
    _customizationsScrollSnap->onCentred.Remove(this, &CustomizableDisplaySandbox::OnPanelCentered);
    Clear();
    assignedCustomizable = {};
}

int& WeaponCustomizableDisplaySandbox::FocusedPanel() const { return Session()->WeaponSkinsFocusedPanelIndex; }
int& BoxCustomizableDisplaySandbox::FocusedPanel() const { return Session()->BoxSkinsFocusedPanelIndex; }
int& BackgroundCustomizableDisplaySandbox::FocusedPanel() const { return Session()->BackgroundSkinsFocusedPanelIndex; }

}  // namespace Zandrel
