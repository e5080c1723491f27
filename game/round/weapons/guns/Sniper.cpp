#include "game/round/weapons/guns/Sniper.h"

namespace Zandrel {

COMPONENT(Sniper);

Ref<Bullet> Sniper::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
    bullet->SetPiercing(isEvolved);
    return bullet;
}

void Sniper::RemoveWeapon() {
    Revert();
    WeaponDefault::RemoveWeapon();
}

}  // namespace Zandrel
