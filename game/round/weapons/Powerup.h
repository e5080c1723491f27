#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Weapon;
enum class BoxType;

/// Makes a weapon a temporary one: the power-up runs from its start to its end. A second copy of a weapon that is
/// already out has it switched off before it starts.
class Powerup : public Component {
public:
    const std::vector<BoxType>& PreventBoxes() const { return preventBoxes; }
    /// By which gravity grows with every box.
    float GravityIncreaseFactor() const { return gravityIncreaseFactor; }
    bool DestroyAllBoxesOnInitialite = true;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisposed() override;

private:
    void OnWeaponCreated(Ref<Weapon> weapon);

    std::vector<BoxType> preventBoxes;
    float gravityIncreaseFactor = 1;
    bool preventArmoredBoxes = false;
    EDITOR_FIELDS(Powerup, Component, preventBoxes, gravityIncreaseFactor, preventArmoredBoxes)
};

/// The power-up of a weapon that a countdown box may have brought: that box has to stay in the air.
class PowerupMinigun : public Powerup {
public:
    void SetBoxCountdownMinigun() { DestroyAllBoxesOnInitialite = false; }

private:
    EDITOR_FIELDS(PowerupMinigun, Powerup)
};

}  // namespace Zandrel
