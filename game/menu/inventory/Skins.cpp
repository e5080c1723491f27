#include "game/menu/inventory/Skins.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/CustomizationTheme.h"
#include "game/collection/LimitedEventData.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponPreview.h"
#include "game/menu/inventory/CustomizationThemeButton.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(SkinTile);
COMPONENT(CustomizationContainer);
COMPONENT(WeaponCustomizationContainer);
COMPONENT(BoxCustomizationContainer);
COMPONENT(BackgroundCustomizationContainer);
COMPONENT(SkinList);
COMPONENT(CustomizableDisplay);
COMPONENT(WeaponCustomizableDisplay);
COMPONENT(BoxCustomizableDisplay);
COMPONENT(BackgroundCustomizableDisplay);
COMPONENT(WeaponSkinsTab);
COMPONENT(BoxSkinsTab);
COMPONENT(BackgroundSkinsTab);

// --- a tile

void SkinTile::Show(Ref<Customization> customization) {
    AssignedCustomization = customization;
    shownState = State::None;
    if (!defaults) defaults = {previewAnimatorRT->AnchoredPosition(), previewImage->object->LocalAngle()};
    ShowPicture();
    Ref<BackgroundCustomization> scenery = customization.As<BackgroundCustomization>();
    if (!scenery) object->Find<Image>()->picture = customization->BelongsTo()->Tier()->PreviewImageContainer();
    if (Ref<Object> name = object->FindChild("skin-name"))  // of a look that has one of its own
        Write(name->Find<Label>(), scenery ? scenery->UnlockedNameL() : customization->UnlockableName());
    Refresh();
}

void SkinTile::ShowPicture() {
    WeaponPreview::Show(*AssignedCustomization, previewImage, previewAnimator);
    auto isOurs = [this](const CustomizationOffsets& each) {
        return each.advancedUnlockable->Id() == AssignedCustomization->BelongsTo()->Id();
    };
    auto own = std::find_if(customizationOffsets.begin(), customizationOffsets.end(), isOurs);
    Vec2 place = defaults->movingPlace;
    if (own != customizationOffsets.end()) place += own->previewAnimationPosOffset;
    if (Ref<WeaponCustomization> weapon = AssignedCustomization.As<WeaponCustomization>())
        place += weapon->PreviewAnimationPosOffset();
    previewAnimatorRT->SetAnchoredPosition(place);
    WeaponPreview::Turn(*AssignedCustomization, previewImage, defaults->angle);
}

Ref<CustomizationTheme> SkinTile::GetAssignedTheme() const {
    if (Ref<BoxCustomization> box = AssignedCustomization.As<BoxCustomization>()) return box->Theme();
    if (Ref<BackgroundCustomization> scenery = AssignedCustomization.As<BackgroundCustomization>())
        return scenery->Theme();
    return {};
}

void SkinTile::Refresh() {
    State now = PresentState();
    Ref<CustomizationTheme> theme = GetAssignedTheme();
    bool equipped = theme && IsWorn(*theme);
    if (now == shownState && equipped == isThemeEquipped) return;
    shownState = now;
    isThemeEquipped = equipped;
    for (Ref<ButtonDisabable> button : std::exchange(instantiatedButtons, {})) Destroy(Ref<Object>(button->object));
    wornMark->SetActive(now == State::Selected);
    ShowButtons(now);
}

void SkinTile::Place(Ref<ButtonDisabable> button) {
    constexpr Vec2 kSize{140, 50};
    bool second = !instantiatedButtons.empty();
    button->object->SetSize(kSize);
    button->object->SetAnchoredPosition(second ? multipleButtonSecondPos : singleButtonPos);
    if (second) instantiatedButtons.front()->object->SetAnchoredPosition(multipleButtonFirstPos);
    instantiatedButtons.push_back(button);
}

void SkinTile::AddThemeButton() {
    Ref<CustomizationTheme> theme = GetAssignedTheme();
    if (theme && !isThemeEquipped) AddButton(equipThemeButtonTemplate)->Initialize(theme);
}

void BackgroundCustomizationContainer::ShowPicture() {
    CustomizationContainer::ShowPicture();
    WeaponPreview::ShowScenery(*AssignedCustomization.As<BackgroundCustomization>(), previewImage, backgroundGrid);
}

// --- in the collection

void CustomizationContainer::Initialize(Ref<Customization> customization, CustomizationAdBuyButton::Source source,
                                        Callback<> onUnlockButtonClick) {
    assignedSource = source;
    assignedOnUnlockButtonClick = onUnlockButtonClick;
    Show(customization);
}

SkinTile::State CustomizationContainer::PresentState() const {
    const Customization& item = *AssignedCustomization;
    if (item.IsSelected()) return State::Selected;
    if (item.IsUnlocked()) return State::Selectable;
    Ref<LimitedEventData> event = item.OnlyAvailableDuringEventData();
    return (event ? event->IsActiveNow() : item.CanBuyUnlockable()) ? State::Buyable : State::Locked;
}
bool CustomizationContainer::IsWorn(const CustomizationTheme& theme) const {
    return theme.AreUnlockedCustomizationsSelected();
}

void CustomizationContainer::ShowButtons(State state) {
    Ref<Customization> item = AssignedCustomization;
    bool isFirst = item->GetCustomizable()->GetCustomizationPosition(item) == 0,
         leads = item->HasSpecialUnlockCondition() ||
                 (item->IsOnlyAvailableDuringEvent() ? state == State::Buyable : isFirst);
    SetLockOverlay(state == State::Locked && !leads);
    if (state == State::Selected || state == State::Selectable) {
        state == State::Selected ? static_cast<void>(AddButton(selectedButtonTemplate))
                                 : static_cast<void>(AddButton(selectButtonTemplate)->Initialize(item));
        AddThemeButton();
    } else if (leads) {
        AddButton(unlockInfoWeaponButtonTemplate)->Initialize(item, assignedOnUnlockButtonClick);
    } else if (state == State::Buyable) {
        if (item->ItemPrice() > 0) AddButton(goldBuyButtonTemplate)->Initialize(item);
        if (item->IsForAds()) AddButton(adBuyButtonTemplate)->Initialize(item, assignedSource);
    }
}

void CustomizationContainer::SetLockOverlay(bool locked) {
    lockOverlay->SetActive(locked);
    arrowObject->SetActive(!locked &&
                           AssignedCustomization->GetCustomizable()->GetCustomizationBefore(AssignedCustomization));
    std::string text = unlockPreviousSkinStringL.Value();
    if (AssignedCustomization->IsOnlyAvailableDuringEvent()) {
        std::string range = AssignedCustomization->OnlyAvailableDuringEventData()->GetLocalizedDateRange(
            dateFormatL.Value(), eventDateRangeL.Value());
        text = AssignedCustomization->SpecialUnlockConditionInfo().With("$eventTime", range);
    }
    Write(unlockInfoTextLocalizer, text);
}

// --- the list

void SkinList::Fill(Ref<Customizable> customizable,
                    const std::function<void(Ref<SkinTile>, Ref<Customization>)>& initialize) {
    Clear();
    std::vector<Ref<Customization>> all = customizable->Customizations();
    for (auto each = all.rbegin(); each != all.rend(); ++each) {
        initialize(
            _customizationsScrollSnap->Add(Ref<Object>(_customizationContainerTemplate->object))->Find<SkinTile>(),
            *each);
    }
    count = static_cast<int>(all.size());
}

void SkinList::Clear() {
    while (count > 0) _customizationsScrollSnap->Remove(--count);
}

void CustomizableDisplay::Initialize(Ref<Customizable> customizable, CustomizationAdBuyButton::Source source,
                                     Callback<> onUnlockButtonClick) {
    Fill(customizable, [&](Ref<SkinTile> tile, Ref<Customization> skin) {
        tile.As<CustomizationContainer>()->Initialize(skin, source, onUnlockButtonClick);
    });
    _customizationsScrollSnap->JumpTo(Count() - 1);
}

}  // namespace Zandrel
