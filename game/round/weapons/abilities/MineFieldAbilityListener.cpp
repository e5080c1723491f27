#include "engine/Sprites.h"
#include "game/Zandrel.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

namespace {
constexpr Colour kArmed{1, 0, 0, 1};
}  // namespace

/// Something left behind in the picture that a mine field makes red and dangerous.
class MineFieldAbilityListener : public Component {
protected:
    void OnCreated() override {
        defaultColor = spriteRenderer->colour;
        MineFieldAbility::OnToggled.Add(this, &MineFieldAbilityListener::HandleToggle);
        HandleToggle(bool(MineFieldAbility::IsMineFieldActive));
    }

private:
    void HandleToggle(bool isActive) {
        object->Find<AbilityEffect>()->SetEnabled(isActive);
        mineFieldCollider->SetEnabled(isActive);
        spriteRenderer->colour = isActive ? kArmed : defaultColor;
    }

    Ref<Collider> mineFieldCollider;
    Ref<Sprite> spriteRenderer;
    EDITOR_FIELDS(MineFieldAbilityListener, Component, mineFieldCollider, spriteRenderer)

    Colour defaultColor;
};
COMPONENT(MineFieldAbilityListener);

}  // namespace Zandrel
