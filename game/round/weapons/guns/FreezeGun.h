#pragma once

#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Its shots freeze everything. Evolved, splinters of ice burst from the first box that each of them hits.
class FreezeGun : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet() override;
    void Evolve() override { hasEvolved = true; }
    void Revert() override { hasEvolved = false; }
    void RemoveWeapon() override;

protected:
    void OnCreated() override;

private:
    Ref<AbilityEffect> iceShardTemplate;
    int iceShardCount = 8;
    float iceShardSpeed = 10;
    EDITOR_FIELDS(FreezeGun, WeaponDefault, iceShardTemplate, iceShardCount, iceShardSpeed)

    bool hasEvolved = false;
    std::unique_ptr<ThrownPool> iceShardPool;
};

}  // namespace Zandrel
