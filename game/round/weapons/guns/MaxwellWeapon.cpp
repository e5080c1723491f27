#include "game/round/weapons/guns/MaxwellWeapon.h"

#include "game/round/MomentSounds.h"
#include "game/round/weapons/ClonePearlBullet.h"

namespace Zandrel {

COMPONENT(MaxwellWeapon);

Ref<Bullet> MaxwellWeapon::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    if (dancersSent > maxBallerinasCount) return bullet;
    dancersSent++;
    auto remember = [weapon = Ref(this)](Ref<Object> dancer) {
        if (!weapon) return;
        weapon->dancers.push_back(dancer);
        MomentSounds::Play(*weapon->object, &MomentSounds::summons);
    };
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(ballerinaClone, ballerinaCloneOffset, false, remember);
    return bullet;
}

/// Elsewhere they stay to the end of the round.
void MaxwellWeapon::RemoveWeapon() {
    if (GameManager::IsInSandbox()) {
        for (Ref<Object> dancer : dancers) Destroy(dancer);
    }
    WeaponDefault::RemoveWeapon();
}

}  // namespace Zandrel
