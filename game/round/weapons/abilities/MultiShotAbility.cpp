#include "game/round/weapons/abilities/MultiShotAbility.h"

#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

COMPONENT(MultiShotAbility);
COMPONENT(MultiShotAxeAbility);

void MultiShotAbility::Initialize() {
    weaponDefault = weapon.As<WeaponDefault>();
    multiTrajectory = weapon->object->Find<MultiTrajectory>();
    multiTrajectory->TrajectoryCount = 1;
    multiTrajectory->AngleOffset = AngleOffset();
}

void MultiShotAbility::OnActivate() {
    weaponDefault->CreateBulletsExternal.Add(this, &MultiShotAbility::WeaponDefault_CreateBulletsExternal);
    multiTrajectory->TrajectoryCount = BulletAmount();
}

void MultiShotAbility::OnDeactivate() {
    weaponDefault->CreateBulletsExternal.Remove(this, &MultiShotAbility::WeaponDefault_CreateBulletsExternal);
    multiTrajectory->TrajectoryCount = 1;
}

void MultiShotAbility::WeaponDefault_CreateBulletsExternal() {
    for (int i = 0; i < BulletAmount(); i++) {
        weaponDefault->CreateBullet(multiTrajectory->CalculateShotDirection(i));
    }
}

}  // namespace Zandrel
