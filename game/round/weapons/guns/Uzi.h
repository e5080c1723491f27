#pragma once

#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A burst for each round. Evolved, it is longer.
class Uzi : public WeaponDefault, public IEvolvable {
public:
    Event<> onBurstShotFired;  ///< for each bullet of a burst after the first

protected:
    void WillShoot() override;
    void FireShot() override;

private:
    void FireBurstShot();

    float fireDelay = 0;
    MinMaxFloat directionOffset;  // up and down, for a way of one unit
    int burstAmount = 0, evolvedBurstAmount = 0;
    EDITOR_FIELDS(Uzi, WeaponDefault, fireDelay, directionOffset, burstAmount, evolvedBurstAmount)
};

}  // namespace Zandrel
