#include "game/round/boxes/Box.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Its shots freeze everything. Evolved, splinters of ice burst from the first box that each of them hits.
class FreezeGun : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet() override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet();
        if (!HasEvolved()) return bullet;
        bullet->onBoxCollision.Add(For(this, [this, bullet](Ref<Box> box) {
            bool isFirst = bullet->BoxCollisionCount() == 1;
            if (isFirst && iceShardPool) iceShardPool->ThrowRing(box->object->Position(), iceShardCount, iceShardSpeed);
        }));
        return bullet;
    }
    void RemoveWeapon() override {
        iceShardPool.reset();
        WeaponDefault::RemoveWeapon();
    }

protected:
    void OnCreated() override {
        WeaponDefault::OnCreated();
        iceShardPool = std::make_unique<ThrownPool>(iceShardTemplate, iceShardCount, iceShardCount * 4);
    }

private:
    Ref<AbilityEffect> iceShardTemplate;
    int iceShardCount = 8;
    float iceShardSpeed = 10;
    EDITOR_FIELDS(FreezeGun, WeaponDefault, iceShardTemplate, iceShardCount, iceShardSpeed)

    std::unique_ptr<ThrownPool> iceShardPool;
};
COMPONENT(FreezeGun);

}  // namespace Zandrel
