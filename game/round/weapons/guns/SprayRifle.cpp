#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// An even fan of bullets for each round. Evolved, it is wider and closer.
class SprayRifle : public WeaponDefault, public IEvolvable {
public:
    int BulletsAmount() const { return HasEvolved() ? evolvedBulletsAmount : bulletsAmount; }
    /// Of the bullet with this number; the aim lines ask, too.
    Vec2 CalculateShotDirection(int index) const {
        float gap = HasEvolved() ? evolvedAngleOffset : angleOffset;
        float middle = static_cast<float>(BulletsAmount() - 1) / 2;
        return Vec2::FromAngle(ShotPoint()->Angle() + gap * (static_cast<float>(index) - middle));
    }

protected:
    void WillShoot() override {
        WeaponDefault::WillShoot();
        nextShotDirection = CalculateShotDirection(0);
    }
    void FireShot() override {
        WeaponDefault::FireShot();
        for (int i = 1; i < BulletsAmount(); i++) CreateBullet(CalculateShotDirection(i));
    }

private:
    int bulletsAmount = 0, evolvedBulletsAmount = 0;
    float angleOffset = 0, evolvedAngleOffset = 0;  // degrees between two bullets
    EDITOR_FIELDS(SprayRifle, WeaponDefault, bulletsAmount, angleOffset, evolvedBulletsAmount, evolvedAngleOffset)
};
COMPONENT(SprayRifle);

/// One line for each of its bullets.
class SprayRifleTrajectory : public MultiTrajectory {
public:
    Vec2 CalculateShotDirection(int index) const override {
        return GetWeapon().As<SprayRifle>()->CalculateShotDirection(index);
    }

protected:
    int LineCount() const override { return GetWeapon().As<SprayRifle>()->BulletsAmount(); }

private:
    EDITOR_FIELDS(SprayRifleTrajectory, MultiTrajectory)
};
COMPONENT(SprayRifleTrajectory);

}  // namespace Zandrel
