#include "game/round/weapons/guns/SlipperCannon.h"

#include "game/round/weapons/guns/MiniBonker.h"

namespace Zandrel {

COMPONENT(SlipperCannon);

Ref<Bullet> SlipperCannon::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(slipperSlapperTemplate->object, slipperSlapperOffset, true);
    return bullet;
}

}  // namespace Zandrel
