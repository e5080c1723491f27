#pragma once

#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "game/menu/inventory/CustomizationButtons.h"
#include "morvique/Localizers.h"

namespace Zandrel {

class CustomizationTheme;
class CustomizationThemeButton;

/// One look of an item, with buttons below it that follow its state while it is shown.
class SkinTile : public Component {
public:
    enum class State { None, Selected, Selectable, Buyable, Locked };

protected:
    void OnStarted() override { KeepUpToDate(this, &SkinTile::Refresh); }
    void Show(Ref<Customization> customization);
    virtual State PresentState() const = 0;
    virtual bool IsWorn(const CustomizationTheme& theme) const = 0;
    virtual void ShowButtons(State state) = 0;
    virtual void ShowPicture();
    void Refresh();

    Ref<CustomizationTheme> GetAssignedTheme() const;
    /// A theme that isn't worn yet can be put on as a whole.
    void AddThemeButton();
    template <class T>
    Ref<T> AddButton(Ref<T> original) {
        Ref<T> button = Instantiate(original, Ref<Object>(object));
        Place(button);
        return button;
    }

    Ref<Customization> AssignedCustomization;
    Ref<Image> previewImage;
    Ref<ButtonDisabable> selectedButtonTemplate;

private:
    struct CustomizationOffsets {
        Ref<AdvancedUnlockable> advancedUnlockable;
        Vec2 previewAnimationPosOffset;
        RECORD_FIELDS(CustomizationOffsets, advancedUnlockable, previewAnimationPosOffset)
    };
    void Place(Ref<ButtonDisabable> button);

    Vec2 singleButtonPos, multipleButtonFirstPos, multipleButtonSecondPos;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT, wornMark;
    std::vector<CustomizationOffsets> customizationOffsets;
    Ref<CustomizationThemeButton> equipThemeButtonTemplate;
    EDITOR_FIELDS(SkinTile, Component, singleButtonPos, multipleButtonFirstPos, multipleButtonSecondPos, previewImage,
                  previewAnimator, previewAnimatorRT, wornMark, customizationOffsets, selectedButtonTemplate,
                  equipThemeButtonTemplate)

    struct Defaults {
        Vec2 movingPlace;
        float angle;
    };
    std::optional<Defaults> defaults;
    State shownState = State::None;
    bool isThemeEquipped = false;
    std::vector<Ref<ButtonDisabable>> instantiatedButtons;
};

/// In the collection: it can be bought, or says how it is had.
class CustomizationContainer : public SkinTile {
public:
    void Initialize(Ref<Customization> customization, CustomizationAdBuyButton::Source source,
                    Callback<> onUnlockButtonClick);

protected:
    State PresentState() const override;
    bool IsWorn(const CustomizationTheme& theme) const override;
    void ShowButtons(State state) override;

private:
    void SetLockOverlay(bool locked);

    Ref<Object> arrowObject, lockOverlay;
    Ref<Label> unlockInfoTextLocalizer;
    LocalizedString unlockPreviousSkinStringL{"unlock.previous_skin"};
    Ref<CustomizationSelectButton> selectButtonTemplate;
    Ref<CustomizationGoldBuyButton> goldBuyButtonTemplate;
    Ref<CustomizationAdBuyButton> adBuyButtonTemplate;
    Ref<CustomizationUnlockInfoButton> unlockInfoWeaponButtonTemplate;
    LocalizedString dateFormatL{"time.month_day"}, eventDateRangeL{"time.date_range"};
    EDITOR_FIELDS(CustomizationContainer, SkinTile, arrowObject, lockOverlay, unlockInfoTextLocalizer,
                  unlockPreviousSkinStringL, selectButtonTemplate, goldBuyButtonTemplate, adBuyButtonTemplate,
                  unlockInfoWeaponButtonTemplate, dateFormatL, eventDateRangeL)

    CustomizationAdBuyButton::Source assignedSource{};
    Callback<> assignedOnUnlockButtonClick;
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
class SkinList : public Component {
protected:
    /// Lets `initialize` fill a new tile for each.
    void Fill(Ref<Customizable> customizable, const std::function<void(Ref<SkinTile>, Ref<Customization>)>& initialize);
    void Clear();
    int Count() const { return count; }
    Ref<SnapList> _customizationsScrollSnap;

private:
    Ref<SkinTile> _customizationContainerTemplate;
    EDITOR_FIELDS(SkinList, Component, _customizationsScrollSnap, _customizationContainerTemplate)
    int count = 0;
};

class CustomizableDisplay : public SkinList {
public:
    void Initialize(Ref<Customizable> customizable, CustomizationAdBuyButton::Source source,
                    Callback<> onUnlockButtonClick);
    void Uninitialize() { Clear(); }
    EDITOR_FIELDS(CustomizableDisplay, SkinList)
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
    void Initialize(Ref<AdvancedUnlockable> item, CustomizationAdBuyButton::Source source,
                    Callback<> onUnlockButtonClick) {
        customizableDisplay->Initialize(item->GetCustomizable(), source, onUnlockButtonClick);
    }
    void Uninitialize() { customizableDisplay->Uninitialize(); }

protected:
    Ref<Display> customizableDisplay;
};
class WeaponSkinsTab : public SkinsTab<WeaponCustomizableDisplay> {
    EDITOR_FIELDS(WeaponSkinsTab, Component, customizableDisplay)
};
class BoxSkinsTab : public SkinsTab<BoxCustomizableDisplay> {
    EDITOR_FIELDS(BoxSkinsTab, Component, customizableDisplay)
};
class BackgroundSkinsTab : public SkinsTab<BackgroundCustomizableDisplay> {
    EDITOR_FIELDS(BackgroundSkinsTab, Component, customizableDisplay)
};

}  // namespace Zandrel
