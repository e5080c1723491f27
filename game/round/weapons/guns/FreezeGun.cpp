#include "game/round/weapons/guns/FreezeGun.h"

#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(FreezeGun);

void FreezeGun::OnCreated() {
    WeaponDefault::OnCreated();
    iceShardPool = std::make_unique<ThrownPool>(iceShardTemplate, iceShardCount, iceShardCount * 4);
}

Ref<Bullet> FreezeGun::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    if (!hasEvolved) return bullet;
    bullet->onBoxCollision.Add(For(this, [this, bullet](Ref<Box> box) {
        bool isFirst = bullet->BoxCollisionCount() == 1;
        if (isFirst && iceShardPool) iceShardPool->ThrowRing(box->object->Position(), iceShardCount, iceShardSpeed);
    }));
    return bullet;
}

void FreezeGun::RemoveWeapon() {
    iceShardPool.reset();
    WeaponDefault::RemoveWeapon();
}

}  // namespace Zandrel
