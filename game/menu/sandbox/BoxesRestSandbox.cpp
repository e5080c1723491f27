#include "engine/Scrolling.h"
#include "game/collection/Database.h"
#include "game/menu/sandbox/UpgradePanelsSandbox.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/SandboxManager.h"

namespace Zandrel {

/// A kind of box, in its look of the playground.
class InventoryBoxElementSandbox : public Component {
public:
    Event<Ref<BoxData>> OnElementClicked;
    void Initialize(Ref<BoxData> box);
    void OnButtonClick() { OnElementClicked.Raise(assignedBoxData); }

private:
    void UpdatePreview(Ref<BoxCustomization> changed);
    Ref<Image> _backgroundImage, _previewImage;
    EDITOR_FIELDS(InventoryBoxElementSandbox, Component, _backgroundImage, _previewImage)
    OPERATIONS(OnButtonClick)
    Ref<BoxData> assignedBoxData;
};
COMPONENT(InventoryBoxElementSandbox);

/// The scenery.
class InventoryBackgroundElementSandbox : public Component {
public:
    Event<Ref<BackgroundData>> OnElementClicked;
    void Initialize(Ref<BackgroundData> scenery);
    void OnButtonClick() { OnElementClicked.Raise(assignedBackgroundData); }

private:
    void ShowScenery(Ref<BackgroundCustomization>);
    Ref<Image> _backgroundImage, _blueprintBackground, _backgroundGrid;
    EDITOR_FIELDS(InventoryBackgroundElementSandbox, Component, _backgroundImage, _blueprintBackground, _backgroundGrid)
    OPERATIONS(OnButtonClick)
    Ref<BackgroundData> assignedBackgroundData;
};
COMPONENT(InventoryBackgroundElementSandbox);

/// All kinds of boxes and the scenery, and the looks of the one that the player has tapped last.
class BoxesRestSandbox : public Component {
protected:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnBoxClicked(Ref<BoxData> box);
    void OnBackgroundClicked(Ref<BackgroundData> scenery);
    void ShowBox(Ref<BoxData> box);
    void ShowBackground(Ref<BackgroundData> scenery);

    Ref<Object> _boxesContainerLayout, _backgroundContainerLayout;
    Ref<BoxUpgradeDisplaySandbox> _boxUpgradeDisplay;
    Ref<BackgroundUpgradeDisplaySandbox> _backgroundUpgradeDisplay;
    Ref<ScrollView> scrollRect;
    Ref<InventoryBoxElementSandbox> _boxElementTemplateSandbox;
    Ref<InventoryBackgroundElementSandbox> _backgroundElementTemplate;
    EDITOR_FIELDS(BoxesRestSandbox, Component, _boxesContainerLayout, _backgroundContainerLayout, _boxUpgradeDisplay,
                  _backgroundUpgradeDisplay, scrollRect, _boxElementTemplateSandbox, _backgroundElementTemplate)
};
COMPONENT(BoxesRestSandbox);

namespace {
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
}  // namespace

// --- a kind of box

void InventoryBoxElementSandbox::Initialize(Ref<BoxData> box) {
    assignedBoxData = box;
    _backgroundImage->picture = box->Tier()->OverviewElementBackground();
    SandboxManager::OnNewBoxCustomizationSelected.Add(this, &InventoryBoxElementSandbox::UpdatePreview);
    UpdatePreview({});
}

void InventoryBoxElementSandbox::UpdatePreview(Ref<BoxCustomization> changed) {
    if (changed && changed->GetBoxData()->Id() != assignedBoxData->Id()) return;
    _previewImage->picture =
        SandboxManager::Instance()->GetSelectedSandboxBoxCustomization(assignedBoxData)->PreviewImage();
}

// --- the scenery

void InventoryBackgroundElementSandbox::Initialize(Ref<BackgroundData> scenery) {
    assignedBackgroundData = scenery;
    _backgroundImage->picture = scenery->Tier()->OverviewElementBackground();
    SandboxManager::OnNewBackgroundCustomizationSelected.Add(this, &InventoryBackgroundElementSandbox::ShowScenery);
    ShowScenery({});
}

void InventoryBackgroundElementSandbox::ShowScenery(Ref<BackgroundCustomization>) {
    Ref<BackgroundCustomization> worn = Session()->SelectedSandboxBackgroundCustomization;
    WeaponPreview::ShowScenery(worn ? *worn : *assignedBackgroundData->GetSelectedOrDefaultBackgroundCustomization(),
                               _blueprintBackground, _backgroundGrid);
}

// --- all of them

void BoxesRestSandbox::OnCreated() {
    for (Ref<BoxData> box : Database::GetBoxesByTier()) {
        Ref<InventoryBoxElementSandbox> element = Instantiate(_boxElementTemplateSandbox, _boxesContainerLayout);
        element->Initialize(box);
        element->OnElementClicked.Add(this, &BoxesRestSandbox::OnBoxClicked);
    }
    Ref<InventoryBackgroundElementSandbox> scenery =
        Instantiate(_backgroundElementTemplate, _backgroundContainerLayout);
    scenery->Initialize(Database::GetBackgroundData());
    scenery->OnElementClicked.Add(this, &BoxesRestSandbox::OnBackgroundClicked);
}

void BoxesRestSandbox::OnActivated() {
    if (Ref<BackgroundData> scenery = Session()->SelectedSandboxInventoryBackgroundData) {
        ShowBackground(scenery);
    } else {
        Ref<BoxData> box = Session()->SelectedSandboxInventoryBoxData;
        OnBoxClicked(box ? box : Database::GetBoxesByTier().front());
    }
    scrollRect->SetPlace(1 - Session()->BoxesRestScrollVerticalNormalized);
}
void BoxesRestSandbox::OnDeactivated() {
    if (Session()) Session()->BoxesRestScrollVerticalNormalized = 1 - scrollRect->Place();
}

void BoxesRestSandbox::OnBoxClicked(Ref<BoxData> box) {
    Session()->SelectSandboxInventoryBox(box);
    ShowBox(box);
}
void BoxesRestSandbox::OnBackgroundClicked(Ref<BackgroundData> scenery) {
    Session()->SelectSandboxInventoryBackground(scenery);
    ShowBackground(scenery);
}

void BoxesRestSandbox::ShowBox(Ref<BoxData> box) {
    _backgroundUpgradeDisplay->Uninitialize();
    _backgroundUpgradeDisplay->object->SetActive(false);
    _boxUpgradeDisplay->object->SetActive(true);
    _boxUpgradeDisplay->Initialize(box);
}
void BoxesRestSandbox::ShowBackground(Ref<BackgroundData> scenery) {
    _boxUpgradeDisplay->Uninitialize();
    _boxUpgradeDisplay->object->SetActive(false);
    _backgroundUpgradeDisplay->object->SetActive(true);
    _backgroundUpgradeDisplay->Initialize(scenery);
}

}  // namespace Zandrel
