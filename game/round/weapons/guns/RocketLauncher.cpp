#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/guns/Rocket.h"

namespace Zandrel {

/// Evolved, its rockets burst wider, and there are more boxes for them.
class RocketLauncher : public WeaponDefault, public SpawnerBoost {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        if (Ref<Rocket> rocket = bullet.As<Rocket>(); rocket && HasEvolved()) rocket->SetExplosionRadius(evolvedRadius);
        return bullet;
    }

private:
    float evolvedRadius = 0;
    EDITOR_FIELDS(RocketLauncher, WeaponDefault, boxSpawnersToAdd, evolvedRadius)
};
COMPONENT(RocketLauncher);

}  // namespace Zandrel
