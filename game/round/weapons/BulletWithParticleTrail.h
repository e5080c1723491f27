#pragma once

#include "game/round/weapons/Bullet.h"

namespace Zandrel {

/// Its trail stays behind where it vanishes, and fades there.
class BulletWithParticleTrail : public Bullet {
public:
    float GetTrailLifetime() const { return trail ? trail->GetLifetime() : 0; }

protected:
    void OnActivated() override;
    void RemoveBullet() override;

private:
    void LeaveTrail();
    static void TakeTrailBack(Ref<BulletWithParticleTrail> bullet, Ref<ParticleEffect> trail);

    Ref<ParticleEffect> trail;
    EDITOR_FIELDS(BulletWithParticleTrail, Bullet, trail)
    Routine trailFadeRoutine;
};

/// Flies on through everything.
class BulletFire : public BulletWithParticleTrail {
public:
    void BoxCollision(Ref<Box>) override { CountBoxCollision(); }

private:
    EDITOR_FIELDS(BulletFire, BulletWithParticleTrail)
};

/// Its first hit freezes all boxes.
class BulletFreeze : public BulletWithParticleTrail {
public:
    void BoxCollision(Ref<Box> box) override;

private:
    Ref<ParticleEffect> freezeParticles;  // what the box breaks into
    Ref<Object> freezeEffect;             // the ice over the others
    EDITOR_FIELDS(BulletFreeze, BulletWithParticleTrail, freezeParticles, freezeEffect)
};

/// Its bolt is seen for a while after the hit that ends it. Until then it jumps on as long as its weapon says so.
class ChainLightningBullet : public BulletWithParticleTrail {
public:
    bool ShouldBounce = false;

protected:
    void OnFrame() override;
    void RemoveBullet() override;
    void ResetBullet() override;
    bool ShouldRemoveOnBoxCollision() const override { return !ShouldBounce; }

private:
    float lingerDuration = 2;
    EDITOR_FIELDS(ChainLightningBullet, BulletWithParticleTrail, lingerDuration)
    bool isLingeringBeforeRemoval = false;
};

}  // namespace Zandrel
