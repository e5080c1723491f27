#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/guns/Rocket.h"

namespace Zandrel {

/// Evolved, its rockets burst wider, and there are more boxes for them.
class RocketLauncher : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        if (Ref<Rocket> rocket = bullet.As<Rocket>(); rocket && hasEvolved) rocket->SetExplosionRadius(evolvedRadius);
        return bullet;
    }
    void Evolve() override {
        hasEvolved = true;
        spawnerBoost.Start(boxSpawnersToAdd);
    }
    void Revert() override {
        hasEvolved = false;
        spawnerBoost.Stop();
    }

private:
    int boxSpawnersToAdd = 0;
    float evolvedRadius = 0;
    EDITOR_FIELDS(RocketLauncher, WeaponDefault, boxSpawnersToAdd, evolvedRadius)

    bool hasEvolved = false;
    SpawnerBoost spawnerBoost{*this};
};
COMPONENT(RocketLauncher);

}  // namespace Zandrel
