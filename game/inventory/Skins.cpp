#include "game/inventory/Skins.h"

#include "game/economy/BackgroundData.h"
#include "game/economy/BoxData.h"
#include "game/economy/CustomizationTheme.h"
#include "game/economy/WeaponCustomization.h"
#include "game/metagame/LimitedEventData.h"
#include "game/widgets/WeaponPreview.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CustomizationContainer);
COMPONENT(WeaponCustomizationContainer);
COMPONENT(BoxCustomizationContainer);
COMPONENT(BackgroundCustomizationContainer);
COMPONENT(CustomizableDisplay);
COMPONENT(WeaponCustomizableDisplay);
COMPONENT(BoxCustomizableDisplay);
COMPONENT(BackgroundCustomizableDisplay);
COMPONENT(WeaponSkinsTab);
COMPONENT(BoxSkinsTab);
COMPONENT(BackgroundSkinsTab);

// --- a tile

void CustomizationContainer::Initialize(Ref<Customization> customization, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick) {
    Subscribe(false);
    AssignedCustomization = customization;
    assignedSource = source;
    assignedOnUnlockButtonClick = onUnlockButtonClick;
    state = State::None;
    ShowPicture();
    if (Ref<Object> name = object->FindChild("skin-name")) LanguageTextFixer::SetTextLanguageAware(name->Find<Label>(), customization->UnlockableName().Value());
    Refresh();
    if (object->IsActiveInHierarchy()) Subscribe(true);
}

void CustomizationContainer::ShowPicture() {
    WeaponPreview::Show(*AssignedCustomization, previewImage, previewAnimator);
    for (const CustomizationOffsets& each : customizationOffsets) {
        if (each.advancedUnlockable->Id() != AssignedCustomization->BelongsTo()->Id()) continue;
        previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() + each.previewAnimationPosOffset);
        break;
    }
    if (float angle = AssignedCustomization->PreviewImageRotation(); angle != 0) previewImage->object->SetLocalAngle(angle);
}

void BackgroundCustomizationContainer::ShowPicture() {
    CustomizationContainer::ShowPicture();
    Ref<BackgroundCustomization> scenery = AssignedCustomization.As<BackgroundCustomization>();
    bool base = scenery->ChangeColorOfBaseLayerInsteadOfGridLayer();
    backgroundGrid->picture = scenery->GridLayerSprite();
    previewImage->colour = base ? scenery->NoComboColor() : Colour{};
    backgroundGrid->colour = base ? Colour{} : scenery->NoComboColor();
}

void CustomizationContainer::OnActivated() {
    if (!AssignedCustomization) return;
    Subscribe(true);
    Refresh();
}

void CustomizationContainer::Subscribe(bool on) {
    if (!AssignedCustomization || std::exchange(subscribed, on) == on) return;
    auto change = [this, on](auto& event, auto operation) { on ? event.Add(this, operation) : event.Remove(this, operation); };
    change(AssignedCustomization->OnUnlocked, &CustomizationContainer::StateHasChanged);
    change(AssignedCustomization->BelongsTo()->OnSelected, &CustomizationContainer::StateHasChanged);
    if (Ref<Customization> before = AssignedCustomization->GetCustomizable()->GetCustomizationBefore(AssignedCustomization)) {
        change(before->OnUnlocked, &CustomizationContainer::StateHasChanged);
    }
    if (AssignedCustomization.As<WeaponCustomization>()) return;
    // Others of the same theme.
    change(BoxCustomization::OnNewSelected, &CustomizationContainer::OnBoxChanged);
    change(BoxCustomization::OnNewUnlocked, &CustomizationContainer::OnBoxChanged);
    change(BackgroundCustomization::OnNewSelected, &CustomizationContainer::OnSceneryChanged);
    change(BackgroundCustomization::OnNewUnlocked, &CustomizationContainer::OnSceneryChanged);
}

Ref<CustomizationTheme> CustomizationContainer::GetAssignedTheme() const {
    if (Ref<BoxCustomization> box = AssignedCustomization.As<BoxCustomization>()) return box->Theme();
    if (Ref<BackgroundCustomization> scenery = AssignedCustomization.As<BackgroundCustomization>()) return scenery->Theme();
    return {};
}

void CustomizationContainer::Refresh() {
    Ref<Customization> item = AssignedCustomization;
    Ref<CustomizationTheme> theme = GetAssignedTheme();
    State now = item->IsSelected() ? State::Selected : item->IsUnlocked() ? State::Selectable : item->CanBuyUnlockable() ? State::Buyable : State::Locked;
    bool equipped = theme && theme->AreUnlockedCustomizationsSelected();
    if (std::exchange(state, now) == now && std::exchange(isThemeEquipped, equipped) == equipped) return;
    isThemeEquipped = equipped;
    ShowButtons();
}

// --- its buttons

template <class T>
Ref<T> CustomizationContainer::AddButton(Ref<T> original) {
    Ref<T> button = Instantiate(original, Ref<Object>(object));
    bool second = !instantiatedButtons.empty();
    button->object->SetAnchoredPosition(second ? multipleButtonSecondPos : singleButtonPos);
    if (second) instantiatedButtons.front()->object->SetAnchoredPosition(multipleButtonFirstPos);
    instantiatedButtons.push_back(button);
    return button;
}

void CustomizationContainer::ShowButtons() {
    for (Ref<ButtonDisabable> button : std::exchange(instantiatedButtons, {})) Destroy(Ref<Object>(button->object));
    Ref<Customization> item = AssignedCustomization;
    bool isFirst = item->GetCustomizable()->GetCustomizationPosition(item) == 0, forEvent = item->IsOnlyAvailableDuringEvent();
    bool special = item->HasSpecialUnlockCondition();
    bool leads = (isFirst && !forEvent) || special || (forEvent && item->OnlyAvailableDuringEventData()->IsActiveNow());
    bool owned = state == State::Selected || state == State::Selectable, buyable = state == State::Buyable && !isFirst && !special && !forEvent;
    SetLockOverlay(!owned && !buyable && !leads);
    if (owned) {
        state == State::Selected ? static_cast<void>(AddButton(selectedButtonTemplate)) : static_cast<void>(AddButton(selectButtonTemplate)->Initialize(item));
        Ref<CustomizationTheme> theme = GetAssignedTheme();
        if (theme && !isThemeEquipped) AddButton(equipThemeButtonTemplate)->Initialize(theme);
    } else if (buyable) {
        if (item->ItemPrice() > 0) AddButton(goldBuyButtonTemplate)->Initialize(item);
        if (item->AdsToWatch() > 0 && !item->IsSpecialAdOffer()) AddButton(adBuyButtonTemplate)->Initialize(item, assignedSource);
    } else if (leads) {
        AddButton(unlockInfoWeaponButtonTemplate)->Initialize(item, assignedOnUnlockButtonClick);
    }
}

void CustomizationContainer::SetLockOverlay(bool locked) {
    lockOverlay->SetActive(locked);
    arrowObject->SetActive(!locked);
    std::string text = unlockPreviousSkinStringL.Value();
    if (AssignedCustomization->IsOnlyAvailableDuringEvent()) {
        std::string range = AssignedCustomization->OnlyAvailableDuringEventData()->GetLocalizedDateRange(dateFormatL.Value(), eventDateRangeL.Value());
        text = AssignedCustomization->SpecialUnlockConditionInfo().With("$eventTime", range);
    }
    LanguageTextFixer::SetTextLanguageAware(unlockInfoTextLocalizer, text);
}

// --- the list

void CustomizableDisplay::Initialize(Ref<Customizable> customizable, CustomizationAdBuyButton::Source source, Callback<> onUnlockButtonClick) {
    Uninitialize();
    std::vector<Ref<Customization>> all = customizable->Customizations();
    for (auto each = all.rbegin(); each != all.rend(); ++each) {
        _customizationsScrollSnap->Add(Ref<Object>(_customizationContainerTemplate->object))->Find<CustomizationContainer>()->Initialize(*each, source, onUnlockButtonClick);
    }
    count = static_cast<int>(all.size());
    _customizationsScrollSnap->JumpTo(count - 1);
}

void CustomizableDisplay::Uninitialize() {
    while (count > 0) _customizationsScrollSnap->Remove(--count);
}

}  // namespace Zandrel
