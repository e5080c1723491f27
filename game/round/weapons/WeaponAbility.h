#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Weapon;
enum class BoxType;

/// What a weapon can do for a while once enough boxes have fallen. An ability that doesn't run touches nothing that
/// others share, also when it is asked to end.
class WeaponAbility : public Component {
public:
    /// Kinds of box that stay away while it runs.
    virtual std::vector<BoxType> PreventBoxes() const;  ///< the black ones
    virtual void Initialize() {}
    virtual void OnFrameWhenActive() {}

    void LinkWeapon(Ref<Weapon> to) { weapon = to; }
    bool IsActive() const { return isActive; }
    void Activate();
    void Deactivate();

protected:
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() = 0;
    Ref<Weapon> weapon;

private:
    EDITOR_FIELDS(WeaponAbility, Component)
    bool isActive = false;
};

}  // namespace Zandrel
