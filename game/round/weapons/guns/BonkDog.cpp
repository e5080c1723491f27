#include "game/round/weapons/guns/BonkDog.h"

#include "game/round/weapons/ClonePearlBullet.h"

namespace Zandrel {

COMPONENT(BonkDog);

Ref<Bullet> BonkDog::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    float side = GameManager::orientation == GameManager::Orientation::Right ? -1.0f : 1.0f;
    bullet.As<ClonePearlBullet>()->SetCloneTemplate(miniBonker, miniBonkerOffset * Vec2{side, 1}, true);
    return bullet;
}

}  // namespace Zandrel
