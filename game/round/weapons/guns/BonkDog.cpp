#include "game/round/weapons/guns/BonkDog.h"

#include "game/round/weapons/ClonePearlBullet.h"

namespace Zandrel {

COMPONENT(BonkDog);

Ref<Bullet> BonkDog::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(miniBonker, miniBonkerOffset, true);
    return bullet;
}

}  // namespace Zandrel
