#pragma once

#include "game/round/BoxTypes.h"

namespace Zandrel {

class Weapon;

/// Makes a weapon a temporary one: the power-up runs from its coming to its going.
class Powerup : public Component {
public:
    const std::vector<BoxType>& PreventBoxes() const { return preventBoxes; }
    /// By which gravity grows with every box.
    float GravityIncreaseFactor() const { return gravityIncreaseFactor; }
    bool DestroyAllBoxesOnInitialite = true;

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    void Initialize();
    void OnWeaponCreated(Ref<Weapon> weapon);

    std::vector<BoxType> preventBoxes;
    float gravityIncreaseFactor = 1;
    bool preventArmoredBoxes = false;
    EDITOR_FIELDS(Powerup, Component, preventBoxes, gravityIncreaseFactor, preventArmoredBoxes)
};

}  // namespace Zandrel
