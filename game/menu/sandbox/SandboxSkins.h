#pragma once

#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/inventory/Skins.h"

namespace Zandrel {

/// Puts a look on in the playground only, whether the player owns it or not, or puts the weapon away.
class CustomizationSelectButtonSandbox : public ButtonDisabable {
public:
    Ref<CustomizationSelectButtonSandbox> Initialize(Ref<Customization> customization);

protected:
    void OnStarted() override { GetButton()->onClick.Add(this, &CustomizationSelectButtonSandbox::OnClick); }

private:
    void OnClick() { isUnequipButton ? UnequipAssignedCustomization() : SelectAssignedCustomization(); }
    void SelectAssignedCustomization();
    void UnequipAssignedCustomization();
    bool isUnequipButton = false;
    EDITOR_FIELDS(CustomizationSelectButtonSandbox, ButtonDisabable, isUnequipButton)
    Ref<Customization> _assignedCustomization;
};

/// A look in the playground: worn, or there to be chosen.
class CustomizationContainerSandbox : public SkinTile {
public:
    void Initialize(Ref<Customization> customization) { Show(customization); }

protected:
    void OnStarted() override;
    State PresentState() const override;
    bool IsWorn(const CustomizationTheme& theme) const override;
    void ShowButtons(State state) override;

private:
    Ref<CustomizationSelectButtonSandbox> selectButtonSandboxTemplate;
    EDITOR_FIELDS(CustomizationContainerSandbox, SkinTile, selectButtonSandboxTemplate)
};
class WeaponCustomizationContainerSandbox : public CustomizationContainerSandbox {
    EDITOR_FIELDS(WeaponCustomizationContainerSandbox, CustomizationContainerSandbox)
};
class BoxCustomizationContainerSandbox : public CustomizationContainerSandbox {
    EDITOR_FIELDS(BoxCustomizationContainerSandbox, CustomizationContainerSandbox)
};
class BackgroundCustomizationContainerSandbox : public CustomizationContainerSandbox {
protected:
    void ShowPicture() override;

private:
    Ref<Image> backgroundGrid;
    EDITOR_FIELDS(BackgroundCustomizationContainerSandbox, CustomizationContainerSandbox, backgroundGrid)
};

/// All looks of an item. Shown again, it stands where the player has left it; another item begins with its first look.
class CustomizableDisplaySandbox : public SkinList {
public:
    void Initialize(Ref<Customizable> customizable);
    void Uninitialize();

protected:
    /// The panel in the middle, kept for all items of the kind until the player leaves the playground.
    virtual int& FocusedPanel() const = 0;

private:
    void OnPanelCentered(int panel, int) { FocusedPanel() = panel; }
    EDITOR_FIELDS(CustomizableDisplaySandbox, SkinList)
    Ref<Customizable> assignedCustomizable;
};
class WeaponCustomizableDisplaySandbox : public CustomizableDisplaySandbox {
protected:
    int& FocusedPanel() const override;
    EDITOR_FIELDS(WeaponCustomizableDisplaySandbox, CustomizableDisplaySandbox)
};
class BoxCustomizableDisplaySandbox : public CustomizableDisplaySandbox {
protected:
    int& FocusedPanel() const override;
    EDITOR_FIELDS(BoxCustomizableDisplaySandbox, CustomizableDisplaySandbox)
};
class BackgroundCustomizableDisplaySandbox : public CustomizableDisplaySandbox {
protected:
    int& FocusedPanel() const override;
    EDITOR_FIELDS(BackgroundCustomizableDisplaySandbox, CustomizableDisplaySandbox)
};

/// The tab that holds such a list.
class SkinsTabSandbox : public Component {
public:
    void Initialize(Ref<AdvancedUnlockable> item) { customizableDisplaySandbox->Initialize(item->GetCustomizable()); }
    void Uninitialize() { customizableDisplaySandbox->Uninitialize(); }

private:
    Ref<CustomizableDisplaySandbox> customizableDisplaySandbox;
    EDITOR_FIELDS(SkinsTabSandbox, Component, customizableDisplaySandbox)
};
class WeaponSkinsTabSandbox : public SkinsTabSandbox {
    EDITOR_FIELDS(WeaponSkinsTabSandbox, SkinsTabSandbox)
};
class BoxSkinsTabSandbox : public SkinsTabSandbox {
    EDITOR_FIELDS(BoxSkinsTabSandbox, SkinsTabSandbox)
};
class BackgroundSkinsTabSandbox : public SkinsTabSandbox {
    EDITOR_FIELDS(BackgroundSkinsTabSandbox, SkinsTabSandbox)
};

}  // namespace Zandrel
