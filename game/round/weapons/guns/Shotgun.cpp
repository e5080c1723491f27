#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A cone of pellets for each round.
class Shotgun : public WeaponDefault {
protected:
    void WillShoot() override {
        WeaponDefault::WillShoot();
        RecalculateShotDirection();
    }
    void FireShot() override {
        WeaponDefault::FireShot();
        for (int i = 1; i < bulletsAmount; i++) {
            RecalculateShotDirection();
            CreateBullet();
        }
    }

private:
    void RecalculateShotDirection() {
        nextShotDirection = ShotPoint()->Right() + Vec2{0, Random::Float(directionOffset)};
    }

    int bulletsAmount = 0;
    MinMaxFloat directionOffset;  // up and down, for a way of one unit
    EDITOR_FIELDS(Shotgun, WeaponDefault, bulletsAmount, directionOffset)
};
COMPONENT(Shotgun);

}  // namespace Zandrel
