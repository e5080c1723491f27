#include "game/round/weapons/guns/Uzi.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

COMPONENT(Uzi);

void Uzi::WillShoot() {
    WeaponDefault::WillShoot();
    nextShotDirection += Vec2{0, Random::Float(directionOffset)};
}

void Uzi::FireShot() {
    WeaponDefault::FireShot();
    for (int i = 1; i < (HasEvolved() ? evolvedBurstAmount : burstAmount); i++) {
        ExtensionMethods::CallAfterDelay(this, [this] { FireBurstShot(); }, fireDelay * static_cast<float>(i));
    }
}

void Uzi::FireBurstShot() {
    WillShoot();
    CreateBullet();
    PlayOrCreateMuzzleFlash();
    onBurstShotFired.Raise();
}

}  // namespace Zandrel
