#include "game/round/weapons/guns/RocketLauncher.h"

#include "game/round/weapons/guns/Rocket.h"

namespace Zandrel {

COMPONENT(RocketLauncher);

Ref<Bullet> RocketLauncher::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
    if (Ref<Rocket> rocket = bullet.As<Rocket>(); rocket && hasEvolved) rocket->SetExplosionRadius(evolvedRadius);
    return bullet;
}

void RocketLauncher::Evolve() {
    hasEvolved = true;
    spawnerBoost.Start(boxSpawnersToAdd);
}
void RocketLauncher::Revert() {
    hasEvolved = false;
    spawnerBoost.Stop();
}

}  // namespace Zandrel
