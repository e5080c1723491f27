#include "game/round/weapons/abilities/MineFieldAbilityListener.h"

#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

COMPONENT(MineFieldAbilityListener);

namespace {
constexpr Colour kArmed{1, 0, 0, 1};
}  // namespace

void MineFieldAbilityListener::OnCreated() {
    defaultColor = spriteRenderer->colour;
    MineFieldAbility::OnToggled.Add(this, &MineFieldAbilityListener::HandleToggle);
    HandleToggle(bool(MineFieldAbility::IsMineFieldActive));
}

void MineFieldAbilityListener::HandleToggle(bool isActive) {
    object->Find<AbilityEffect>()->SetEnabled(isActive);
    mineFieldCollider->SetEnabled(isActive);
    spriteRenderer->colour = isActive ? kArmed : defaultColor;
}

}  // namespace Zandrel
