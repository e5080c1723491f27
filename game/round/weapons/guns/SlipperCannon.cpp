#include "game/round/weapons/guns/SlipperCannon.h"

#include "game/round/weapons/guns/MiniBonker.h"

namespace Zandrel {

COMPONENT(SlipperCannon);

Ref<Bullet> SlipperCannon::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
    Vec2 offset = slipperSlapperOffset;
    if (GameManager::orientation == GameManager::Orientation::Right) offset.x = -offset.x;
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(slipperSlapperTemplate->object, offset, true);
    return bullet;
}

}  // namespace Zandrel
