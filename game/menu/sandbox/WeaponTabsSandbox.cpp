#include "game/menu/sandbox/WeaponTabsSandbox.h"

#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

COMPONENT(WeaponPreviewDisplaySandbox);
COMPONENT(WeaponLevelTabSandbox);
COMPONENT(ToggleWeaponAbilityContainer);
COMPONENT(WeaponAbilityTabSandbox);

namespace {

void Remove(Ref<ButtonDisabable>& button) {
    if (button) Destroy(Ref<Object>(button->object));
    button = {};
}

}  // namespace

Ref<WeaponCustomization> WeaponPreviewDisplaySandbox::LookOf(const WeaponData& weapon) const {
    Ref<WeaponCustomization> skin = SandboxSlots::SkinOf(weapon);
    return skin ? skin : WeaponPreviewDisplay::LookOf(weapon);
}

// --- levels

void WeaponLevelTabSandbox::Initialize(Ref<WeaponData> weapon) {
    Uninitialize();
    assignedWeaponData = weapon;
    levelableDisplay->Initialize(weapon->GetLevelable(), weapon->Tier()->TierType(),
                                 {.readOnly = true, .showSecondPageOnly = true});
    SandboxManager::OnNewWeaponSelected.Add(this, &WeaponLevelTabSandbox::OnNewWeaponSelected);
    SandboxManager::OnWeaponSlotChanged.Add(this, &WeaponLevelTabSandbox::OnWeaponSlotChanged);
    SandboxManager::OnWeaponUnequipped.Add(this, &WeaponLevelTabSandbox::OnWeaponUnequipped);
    OnWeaponSlotChanged(SandboxSlots::Current());
}

void WeaponLevelTabSandbox::Uninitialize() {
    SandboxManager::OnNewWeaponSelected.Remove(this, &WeaponLevelTabSandbox::OnNewWeaponSelected);
    SandboxManager::OnWeaponSlotChanged.Remove(this, &WeaponLevelTabSandbox::OnWeaponSlotChanged);
    SandboxManager::OnWeaponUnequipped.Remove(this, &WeaponLevelTabSandbox::OnWeaponUnequipped);
}

void WeaponLevelTabSandbox::ShowActionButton() {
    Remove(actionButton);
    Ref<CustomizationSelectButtonSandbox> original =
        SandboxSlots::IsInCurrent(*assignedWeaponData) ? unequipButtonSandboxTemplate : selectButtonSandboxTemplate;
    actionButton = Instantiate(original, Ref<Object>(levelableDisplay->object))
                       ->Initialize(assignedWeaponData->GetDefaultWeaponCustomization());
    levelableDisplay->Replace(actionButton->object);
}

void WeaponLevelTabSandbox::OnNewWeaponSelected(Ref<WeaponData> weapon) {
    ShowActionButton();
    if (weapon->Id() != assignedWeaponData->Id()) return;
    weaponPreviewDisplaySandbox->UpdatePreview(assignedWeaponData);
    if (Ref<Animator> animator = actionButton->object->Find<Animator>()) animator->SetTrigger("appear");
}

void WeaponLevelTabSandbox::OnWeaponSlotChanged(int) {
    RefreshSandboxWeaponLevelDisplay();
    ShowActionButton();
    weaponPreviewDisplaySandbox->UpdatePreview(assignedWeaponData);
}

int WeaponLevelTabSandbox::PresentLevel() const {
    int level = SandboxWeaponManager::Instance()->GetSandboxWeaponLevel(SandboxSlots::Current());
    return std::clamp(level, 1, assignedWeaponData->GetLevelable()->MaxLevel());
}
void WeaponLevelTabSandbox::RefreshSandboxWeaponLevelDisplay() { levelableDisplay->DisplayLevel(PresentLevel(), true); }

void WeaponLevelTabSandbox::ChangeSandboxWeaponLevel(int amount) {
    int present = PresentLevel(),
        wanted = std::clamp(present + amount, 1, assignedWeaponData->GetLevelable()->MaxLevel());
    if (wanted == present) return;
    SandboxWeaponManager::Instance()->SetSandboxWeaponLevel(SandboxSlots::Current(), wanted);
    RefreshSandboxWeaponLevelDisplay();
}

/// One of the two beside the level.
class SandboxWeaponLevelButton : public Component {
public:
    enum class Operation { Decrease = -1, Increase = 1 };

protected:
    void OnCreated() override {
        object->Find<Button>()->onClick.Add(
            For(this, [this] { weaponLevelTabSandbox->ChangeSandboxWeaponLevel(static_cast<int>(operation)); }));
    }

private:
    Operation operation = Operation::Increase;
    Ref<WeaponLevelTabSandbox> weaponLevelTabSandbox;
    EDITOR_FIELDS(SandboxWeaponLevelButton, Component, operation, weaponLevelTabSandbox)
};
ENUM_NAMES(SandboxWeaponLevelButton::Operation, Decrease, Increase)
COMPONENT(SandboxWeaponLevelButton);

// --- abilities

void ToggleWeaponAbilityContainer::ShowAbilityToggleUI() {
    abilityToggleButtonObject->SetActive(true);
    abilityToggleButtonAnimator->SetTrigger("appear");
}

void WeaponAbilityTabSandbox::Initialize(Ref<WeaponData> weapon) {
    Uninitialize();
    assignedWeaponData = weapon;
    ShowTab(*weapon);
    weaponPreviewDisplaySandbox->UpdatePreview(weapon);
    ShowTexts(weapon);
    if (HasAbility(*weapon) && !weapon->IsPowerup())
        levelableDisplay->Initialize(weapon->GetAbilityLevelable(), weapon->Tier()->TierType(),
                                     {.readOnly = true, .showMaxLevel = true});
    RefreshActionButtons();
    SandboxManager::OnNewWeaponCustomizationSelected.Add(this, &WeaponAbilityTabSandbox::OnWeaponCustomizationSelected);
    SandboxManager::OnWeaponSlotChanged.Add(this, &WeaponAbilityTabSandbox::OnSlotChanged);
    SandboxManager::OnWeaponUnequipped.Add(this, &WeaponAbilityTabSandbox::OnSlotChanged);
}

void WeaponAbilityTabSandbox::Uninitialize() {
    SandboxManager::OnNewWeaponCustomizationSelected.Remove(this,
                                                            &WeaponAbilityTabSandbox::OnWeaponCustomizationSelected);
    SandboxManager::OnWeaponSlotChanged.Remove(this, &WeaponAbilityTabSandbox::OnSlotChanged);
    SandboxManager::OnWeaponUnequipped.Remove(this, &WeaponAbilityTabSandbox::OnSlotChanged);
    Remove(actionButton);
    if (toggleWeaponAbilityContainer) toggleWeaponAbilityContainer->HideAbilityToggleUI();
}

void WeaponAbilityTabSandbox::RefreshActionButtons() {
    levelableDisplay->SetButtonAreaActive(false);
    bool here = SandboxSlots::IsInCurrent(*assignedWeaponData);
    if (here && HasAbility(*assignedWeaponData)) {
        toggleWeaponAbilityContainer->ShowAbilityToggleUI();
    } else {
        toggleWeaponAbilityContainer->HideAbilityToggleUI();
    }
    if (here) return Remove(actionButton);
    if (actionButton) return;
    // Where the levels have their upgrade button, but power-ups show no levels.
    constexpr float kHeight = 66;
    Rectangle place = levelableDisplay->object->GetRectangle();
    place.position.y -= (place.size.y - kHeight) / 2;
    place.size.y = kHeight;
    actionButton = Instantiate(selectButtonSandboxTemplate, Ref<Object>(object))
                       ->Initialize(assignedWeaponData->GetDefaultWeaponCustomization());
    actionButton->object->SetRectangle(place);
}

}  // namespace Zandrel
