#include "game/round/sandbox/ToggleWeaponAbilityButton.h"

#include "engine/Animator.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ToggleWeaponAbilityButton);

namespace {
bool IsOn() {
    auto slot = static_cast<size_t>(SandboxWeaponManager::Instance()->CurrentSelectedSlotIndex());
    return SandboxWeaponManager::WeaponAbilityEnabledPerSlot.Get()[slot];
}
}  // namespace

void ToggleWeaponAbilityButton::RefreshVisuals() {
    buttonImage->picture = IsOn() ? unequipSprite : equipSprite;
    Write(buttonLabel, IsOn() ? disableTextL : enableTextL);
}

void ToggleWeaponAbilityButton::ToggleWeaponAbility() {
    Ref<SandboxWeaponManager> weapons = SandboxWeaponManager::Instance();
    weapons->SetWeaponAbilityEnabled(weapons->CurrentSelectedSlotIndex(), !IsOn());
    RefreshVisuals();
    if (Ref<Animator> animator = object->Find<Animator>()) animator->SetTrigger("appear");
    if (weapons->ActiveWeapon()) OnWeaponAbilityToggled.Raise();
}

}  // namespace Zandrel
