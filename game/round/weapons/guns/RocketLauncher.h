#pragma once

#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Evolved, its rockets burst wider, and there are more boxes for them.
class RocketLauncher : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override;
    void Evolve() override;
    void Revert() override;

private:
    int boxSpawnersToAdd = 0;
    float evolvedRadius = 0;
    EDITOR_FIELDS(RocketLauncher, WeaponDefault, boxSpawnersToAdd, evolvedRadius)

    bool hasEvolved = false;
    SpawnerBoost spawnerBoost{*this};
};

}  // namespace Zandrel
