#pragma once

#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

class ChainLightningBullet;

/// Its bolt jumps on from box to box while there is another one in the air; the scenery is dark meanwhile. Evolved,
/// lightning strikes from above where the chain has ended.
class ChainLightningGun : public WeaponDefault, public IEvolvable {
public:
    bool IsChainLightningActive = true;

    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override;
    void RemoveWeapon() override;

protected:
    void OnCreated() override;
    void OnDisposed() override;
    void FireShot() override;

private:
    void JumpToNextBox(Ref<Box> hit);
    void Jump(Vec2 from, Ref<Box> hit);
    void OnBulletRemoved(Ref<Bullet> bullet);
    void BoltHasFaded();
    static Ref<Box> GetNextBox(Ref<Box> after);
    void HandleChainEnd();
    void SummonLightning();

    float boxJumpDelay = 0.05f;
    Ref<AbilityEffect> lightningStrikeTemplate;
    float lightningStrikeDelay = 0, lightningStrikeSpeed = 0;
    float lightningStrikeYScreenOffset = 0;  // pixels above the picture where it begins
    EDITOR_FIELDS(ChainLightningGun, WeaponDefault, boxJumpDelay, lightningStrikeTemplate, lightningStrikeDelay,
                  lightningStrikeSpeed, lightningStrikeYScreenOffset)

    int activeProjectilesCount = 0;
    Ref<ChainLightningBullet> activeBounce;  // the newest bolt, from which a jump starts
    std::shared_ptr<ThrownPool> lightningStrikes;
};

}  // namespace Zandrel
