#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A cone of pellets for each round.
class Shotgun : public WeaponDefault {
protected:
    void WillShoot() override;
    void FireShot() override;

private:
    void RecalculateShotDirection();

    int bulletsAmount = 0;
    MinMaxFloat directionOffset;  // up and down, for a way of one unit
    EDITOR_FIELDS(Shotgun, WeaponDefault, bulletsAmount, directionOffset)
};

}  // namespace Zandrel
