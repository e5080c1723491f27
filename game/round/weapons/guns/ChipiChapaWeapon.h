#pragma once

#include "game/round/weapons/guns/LaserGunBase.h"

namespace Zandrel {

/// Two eyes that shoot in turn, and stare for a moment after each shot.
class ChipiChapaWeapon : public LaserGunBase {
public:
    float GetBulletSpeed() const override { return 1000; }
    void RemoveWeapon() override;

protected:
    void FireShot() override;

private:
    Ref<Object> laserShotPoint1, laserShotPoint2;
    float laserLength = 0;
    float animationFreezeAfterShot = 0;
    EDITOR_FIELDS(ChipiChapaWeapon, LaserGunBase, laserShotPoint1, laserShotPoint2, laserLength,
                  animationFreezeAfterShot)

    bool useSecondLaserShotPoint = false;
    Routine resumeAnimatorRoutine;
};

}  // namespace Zandrel
