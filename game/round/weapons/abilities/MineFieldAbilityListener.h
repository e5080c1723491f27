#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

class AbilityEffect;

/// Something left behind in the picture that a mine field makes red and dangerous.
class MineFieldAbilityListener : public Component {
protected:
    void OnCreated() override;

private:
    void HandleToggle(bool isActive);

    Ref<Collider> mineFieldCollider;
    Ref<Sprite> spriteRenderer;
    EDITOR_FIELDS(MineFieldAbilityListener, Component, mineFieldCollider, spriteRenderer)

    Colour defaultColor;
};

}  // namespace Zandrel
