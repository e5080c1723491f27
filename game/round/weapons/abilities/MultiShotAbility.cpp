#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponAbility.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Every shot is a fan of projectiles, and so is the aim line.
class MultiShotAbility : public WeaponAbility {
public:
    void Initialize() override {
        weaponDefault = weapon.As<WeaponDefault>();
        multiTrajectory = weapon->object->Find<MultiTrajectory>();
        multiTrajectory->TrajectoryCount = 1;
        multiTrajectory->AngleOffset = AngleOffset();
    }

protected:
    void OnActivate() override {
        weaponDefault->CreateBulletsExternal.Add(this, &MultiShotAbility::WeaponDefault_CreateBulletsExternal);
        multiTrajectory->TrajectoryCount = BulletAmount();
    }
    void OnDeactivate() override {
        weaponDefault->CreateBulletsExternal.Remove(this, &MultiShotAbility::WeaponDefault_CreateBulletsExternal);
        multiTrajectory->TrajectoryCount = 1;
    }
    virtual int BulletAmount() const { return 4; }
    virtual float AngleOffset() const { return 5; }  ///< degrees between two of them

private:
    void WeaponDefault_CreateBulletsExternal() {
        for (int i = 0; i < BulletAmount(); i++) {
            weaponDefault->CreateBullet(multiTrajectory->CalculateShotDirection(i));
        }
    }
    EDITOR_FIELDS(MultiShotAbility, WeaponAbility)

    Ref<WeaponDefault> weaponDefault;
    Ref<MultiTrajectory> multiTrajectory;
};
COMPONENT(MultiShotAbility);

class MultiShotAxeAbility : public MultiShotAbility {
    int BulletAmount() const override { return 3; }
    float AngleOffset() const override { return 22; }
    EDITOR_FIELDS(MultiShotAxeAbility, MultiShotAbility)
};
COMPONENT(MultiShotAxeAbility);

}  // namespace Zandrel
