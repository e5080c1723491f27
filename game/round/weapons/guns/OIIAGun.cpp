#include "game/round/weapons/guns/OIIAGun.h"

#include "game/round/weapons/guns/OIIACatRotationAnimation.h"

namespace Zandrel {

COMPONENT(OIIAGun);

void OIIAGun::StartAim() {
    WeaponDefault::StartAim();
    catAnim->StartSpinning(OIIACatRotationAnimation::Mode::Normal, true);
}

void OIIAGun::ResetAimWithoutShot() {
    WeaponDefault::ResetAimWithoutShot();
    catAnim->StopSpinning();
}

void OIIAGun::RemoveWeapon() {
    WeaponDefault::RemoveWeapon();
    catAnim->StopSpinning();
}

}  // namespace Zandrel
