#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/guns/LaserGunBase.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

/// Two eyes that shoot in turn, and stare for a moment after each shot.
class ChipiChapaWeapon : public LaserGunBase {
public:
    float GetBulletSpeed() const override { return 1000; }
    void RemoveWeapon() override {
        resumeAnimatorRoutine.Stop();
        GetAnimator()->speed = 1;
        LaserGunBase::RemoveWeapon();
    }

protected:
    void FireShot() override {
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

private:
    Ref<Object> laserShotPoint1, laserShotPoint2;
    float laserLength = 0;
    float animationFreezeAfterShot = 0;
    EDITOR_FIELDS(ChipiChapaWeapon, LaserGunBase, laserShotPoint1, laserShotPoint2, laserLength,
                  animationFreezeAfterShot)

    bool useSecondLaserShotPoint = false;
    Routine resumeAnimatorRoutine;
};
COMPONENT(ChipiChapaWeapon);

}  // namespace Zandrel
