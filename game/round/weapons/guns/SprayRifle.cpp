#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// An even fan of bullets for each round, along its aim lines. Evolved, it is wider and closer.
class SprayRifle : public WeaponDefault, public IEvolvable {
protected:
    void OnCreated() override {
        WeaponDefault::OnCreated();
        aimLines = object->Find<MultiTrajectory>();
        OnFormChanged();
    }
    void OnFormChanged() override {
        aimLines->TrajectoryCount = HasEvolved() ? evolvedBulletsAmount : bulletsAmount;
        aimLines->AngleOffset = HasEvolved() ? evolvedAngleOffset : angleOffset;
    }
    void WillShoot() override {
        WeaponDefault::WillShoot();
        nextShotDirection = aimLines->CalculateShotDirection(0);
    }
    void FireShot() override {
        WeaponDefault::FireShot();
        for (int i = 1; i < aimLines->TrajectoryCount; i++) CreateBullet(aimLines->CalculateShotDirection(i));
    }

private:
    int bulletsAmount = 0, evolvedBulletsAmount = 0;
    float angleOffset = 0, evolvedAngleOffset = 0;  // degrees between two bullets
    EDITOR_FIELDS(SprayRifle, WeaponDefault, bulletsAmount, angleOffset, evolvedBulletsAmount, evolvedAngleOffset)

    Ref<MultiTrajectory> aimLines;
};
COMPONENT(SprayRifle);

}  // namespace Zandrel
