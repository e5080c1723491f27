#pragma once

#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

class MultiTrajectory;
class WeaponDefault;

/// Every shot is a fan of projectiles, and so is the aim line.
class MultiShotAbility : public WeaponAbility {
public:
    void Initialize() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;
    virtual int BulletAmount() const { return 4; }
    virtual float AngleOffset() const { return 5; }  ///< degrees between two of them

private:
    void WeaponDefault_CreateBulletsExternal();
    EDITOR_FIELDS(MultiShotAbility, WeaponAbility)

    Ref<WeaponDefault> weaponDefault;
    Ref<MultiTrajectory> multiTrajectory;
};

class MultiShotAxeAbility : public MultiShotAbility {
    int BulletAmount() const override { return 3; }
    float AngleOffset() const override { return 22; }
    EDITOR_FIELDS(MultiShotAxeAbility, MultiShotAbility)
};

}  // namespace Zandrel
