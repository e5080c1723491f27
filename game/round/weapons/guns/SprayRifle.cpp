#include "game/round/weapons/guns/SprayRifle.h"

namespace Zandrel {

COMPONENT(SprayRifle);
COMPONENT(SprayRifleTrajectory);

void SprayRifle::OnCreated() {
    WeaponDefault::OnCreated();
    Revert();
}

void SprayRifle::UseFan(int bullets, float degrees) {
    currentBulletsAmount = bullets;
    currentAngleOffset = degrees;
}

Vec2 SprayRifle::CalculateShotDirection(int index) const {
    float middle = static_cast<float>(currentBulletsAmount - 1) / 2;
    return Vec2::FromAngle(ShotPoint()->Angle() + currentAngleOffset * (static_cast<float>(index) - middle));
}

void SprayRifle::WillShoot() {
    WeaponDefault::WillShoot();
    nextShotDirection = CalculateShotDirection(0);
}

void SprayRifle::FireShot() {
    WeaponDefault::FireShot();
    for (int i = 1; i < currentBulletsAmount; i++) CreateBullet(CalculateShotDirection(i));
}

Vec2 SprayRifleTrajectory::CalculateShotDirection(int index) const {
    return GetWeapon().As<SprayRifle>()->CalculateShotDirection(index);
}
int SprayRifleTrajectory::LineCount() const { return GetWeapon().As<SprayRifle>()->BulletsAmount(); }

}  // namespace Zandrel
