#include "game/round/weapons/guns/ChipiChapaWeapon.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

COMPONENT(ChipiChapaWeapon);

void ChipiChapaWeapon::FireShot() {
    LaserGunBase::FireShot();
    Ref<Object> origin =
        std::exchange(useSecondLaserShotPoint, !useSecondLaserShotPoint) ? laserShotPoint2 : laserShotPoint1;
    Ref<LaserParticleBullet> beam = TakeBeam(origin);
    beam->SetLaserLength(laserLength);
    ShootBeam(beam, origin);
    GetAnimator()->speed = 0;
    resumeAnimatorRoutine.Stop();
    resumeAnimatorRoutine =
        ExtensionMethods::CallAfterDelay(this, [this] { GetAnimator()->speed = 1; }, animationFreezeAfterShot);
}

void ChipiChapaWeapon::RemoveWeapon() {
    resumeAnimatorRoutine.Stop();
    GetAnimator()->speed = 1;
    LaserGunBase::RemoveWeapon();
}

}  // namespace Zandrel
