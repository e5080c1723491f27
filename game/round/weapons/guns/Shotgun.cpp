#include "game/round/weapons/guns/Shotgun.h"

namespace Zandrel {

COMPONENT(Shotgun);

void Shotgun::WillShoot() {
    WeaponDefault::WillShoot();
    RecalculateShotDirection();
}

void Shotgun::RecalculateShotDirection() {
    nextShotDirection = ShotPoint()->Right() + Vec2{0, Random::Float(directionOffset)};
}

void Shotgun::FireShot() {
    WeaponDefault::FireShot();
    for (int i = 1; i < bulletsAmount; i++) {
        RecalculateShotDirection();
        CreateBullet();
    }
}

}  // namespace Zandrel
