#include "game/round/weapons/guns/MaxwellWeapon.h"

#include "game/round/MomentSounds.h"
#include "game/round/weapons/ClonePearlBullet.h"

namespace Zandrel {

COMPONENT(MaxwellWeapon);

Ref<Bullet> MaxwellWeapon::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    if (maxwellBallerinaCounter > maxBallerinasCount) return bullet;
    maxwellBallerinaCounter++;
    auto remember = [weapon = Ref(this)](Ref<Object> clone) {
        if (!weapon) return;
        weapon->ballerinaClones.push_back(clone);
        MomentSounds::Play(*weapon->object, &MomentSounds::summons);
    };
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(ballerinaClone, ballerinaCloneOffset, false, remember);
    return bullet;
}

/// Elsewhere they stay to the end of the round.
void MaxwellWeapon::RemoveWeapon() {
    if (GameManager::IsInSandbox()) {
        for (Ref<Object> clone : ballerinaClones) Destroy(clone);
    }
    WeaponDefault::RemoveWeapon();
}

}  // namespace Zandrel
