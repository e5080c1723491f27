#pragma once

#include "game/round/weapons/Bullet.h"

namespace Zandrel {

/// Leaves smoke behind it.
class BulletTrailAndParticle : public Bullet {
protected:
    void OnActivated() override;

private:
    Ref<ParticleEffect> particleEffects;
    EDITOR_FIELDS(BulletTrailAndParticle, Bullet, particleEffects)
};

/// Bursts at the first box and takes all that are near with it.
class Rocket : public BulletTrailAndParticle {
public:
    /// Of this shot only.
    void SetExplosionRadius(float newRadius) { currentRadius = newRadius; }
    void BoxCollision(Ref<Box> box) override;

protected:
    void OnCreated() override;
    void ResetBullet() override;

private:
    void RemoveBoxesNear(Ref<Box> hit, float reach);

    Ref<ParticleEffect> radiusExplosion;
    Ref<Sound> explosionSound;
    CollisionGroup layerMask = CollisionGroup::Boxes;
    float radius = 0;
    EDITOR_FIELDS(Rocket, BulletTrailAndParticle, radiusExplosion, explosionSound, layerMask, radius)

    float currentRadius = 0;
};

}  // namespace Zandrel
