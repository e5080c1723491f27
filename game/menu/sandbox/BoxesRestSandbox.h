#pragma once

#include "engine/Scrolling.h"
#include "game/menu/sandbox/UpgradePanelsSandbox.h"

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

}  // namespace Zandrel
