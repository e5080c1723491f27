#pragma once

#include "game/customizations/CustomizationButtons.h"
#include "morvique/Localizers.h"

namespace Zandrel {

class CustomizationTheme;

/// One look of an item, with the buttons that fit its state. It follows every purchase and choice while it is shown.
class CustomizationContainer : public Component {
public:
    enum class State { None, Selected, Selectable, Buyable, Locked };
    void Initialize(Ref<Customization> customization, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick);

protected:
    void OnActivated() override;
    void OnDeactivated() override { Subscribe(false); }
    virtual void ShowPicture();
    Ref<Customization> AssignedCustomization;
    Ref<Image> previewImage;

private:
    struct CustomizationOffsets {
        Ref<AdvancedUnlockable> advancedUnlockable;
        Vec2 previewAnimationPosOffset;
        RECORD_FIELDS(CustomizationOffsets, advancedUnlockable, previewAnimationPosOffset)
    };
    void Subscribe(bool on);
    void StateHasChanged(Ref<Unlockable>) { Refresh(); }
    void OnBoxChanged(Ref<class BoxCustomization>) { Refresh(); }
    void OnSceneryChanged(Ref<class BackgroundCustomization>) { Refresh(); }
    void Refresh();
    void ShowButtons();
    void SetLockOverlay(bool locked);
    Ref<CustomizationTheme> GetAssignedTheme() const;
    template <class T>
    Ref<T> AddButton(Ref<T> original);

    Vec2 singleButtonPos, multipleButtonFirstPos, multipleButtonSecondPos;
    Ref<Shadow> previewImageShadow;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT, arrowObject, lockOverlay;
    Ref<Label> unlockInfoTextLocalizer;
    LocalizedString unlockPreviousSkinStringL{"unlock.previous_skin"};
    std::vector<CustomizationOffsets> customizationOffsets;
    Ref<ButtonDisabable> selectedButtonTemplate;
    Ref<CustomizationSelectButton> selectButtonTemplate;
    Ref<CustomizationGoldBuyButton> goldBuyButtonTemplate;
    Ref<CustomizationAdBuyButton> adBuyButtonTemplate;
    Ref<CustomizationUnlockInfoButton> unlockInfoWeaponButtonTemplate;
    Ref<CustomizationThemeButton> equipThemeButtonTemplate;
    LocalizedString dateFormatL{"time.month_day"}, eventDateRangeL{"time.date_range"};
    EDITOR_FIELDS(CustomizationContainer, Component, singleButtonPos, multipleButtonFirstPos, multipleButtonSecondPos, previewImage, previewImageShadow, previewAnimator,
                  previewAnimatorRT, arrowObject, lockOverlay, unlockInfoTextLocalizer, unlockPreviousSkinStringL, customizationOffsets, selectedButtonTemplate,
                  selectButtonTemplate, goldBuyButtonTemplate, adBuyButtonTemplate, unlockInfoWeaponButtonTemplate, equipThemeButtonTemplate, dateFormatL, eventDateRangeL)

    CustomizationAdBuyButton::Source assignedSource{};
    Callback<> assignedOnUnlockButtonClick;
    State state = State::None;
    bool isThemeEquipped = false, subscribed = false;
    std::vector<Ref<ButtonDisabable>> instantiatedButtons;
};

class WeaponCustomizationContainer : public CustomizationContainer {
    EDITOR_FIELDS(WeaponCustomizationContainer, CustomizationContainer)
};
class BoxCustomizationContainer : public CustomizationContainer {
    EDITOR_FIELDS(BoxCustomizationContainer, CustomizationContainer)
};
class BackgroundCustomizationContainer : public CustomizationContainer {
protected:
    void ShowPicture() override;

private:
    Ref<Image> backgroundGrid;
    EDITOR_FIELDS(BackgroundCustomizationContainer, CustomizationContainer, backgroundGrid)
};

/// All looks of one item side by side; the first of them stands last.
class CustomizableDisplay : public Component {
public:
    void Initialize(Ref<Customizable> customizable, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick);
    void Uninitialize();

private:
    Ref<SnapList> _customizationsScrollSnap;
    Ref<CustomizationContainer> _customizationContainerTemplate;
    EDITOR_FIELDS(CustomizableDisplay, Component, _customizationsScrollSnap, _customizationContainerTemplate)
    int count = 0;
};
class WeaponCustomizableDisplay : public CustomizableDisplay {
    EDITOR_FIELDS(WeaponCustomizableDisplay, CustomizableDisplay)
};
class BoxCustomizableDisplay : public CustomizableDisplay {
    EDITOR_FIELDS(BoxCustomizableDisplay, CustomizableDisplay)
};
class BackgroundCustomizableDisplay : public CustomizableDisplay {
    EDITOR_FIELDS(BackgroundCustomizableDisplay, CustomizableDisplay)
};

/// The tab that holds such a list.
template <class Display>
class SkinsTab : public Component {
public:
    void Initialize(Ref<AdvancedUnlockable> item, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick) {
        customizableDisplay->Initialize(item->GetCustomizable(), source, onUnlockButtonClick);
    }
    void Uninitialize() { customizableDisplay->Uninitialize(); }

protected:
    Ref<Display> customizableDisplay;
    Ref<Object> scrollViewMask, scrollAreaTrick;
};
class WeaponSkinsTab : public SkinsTab<WeaponCustomizableDisplay> {
    EDITOR_FIELDS(WeaponSkinsTab, Component, customizableDisplay, scrollViewMask, scrollAreaTrick)
};
class BoxSkinsTab : public SkinsTab<BoxCustomizableDisplay> {
    EDITOR_FIELDS(BoxSkinsTab, Component, customizableDisplay, scrollViewMask, scrollAreaTrick)
};
class BackgroundSkinsTab : public SkinsTab<BackgroundCustomizableDisplay> {
    EDITOR_FIELDS(BackgroundSkinsTab, Component, customizableDisplay, scrollViewMask, scrollAreaTrick)
};

}  // namespace Zandrel
