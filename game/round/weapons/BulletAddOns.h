#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

class Box;

/// Turns the picture of a shot over when the weapon stands on the right.
class BulletMirroring : public Component {
protected:
    void OnActivated() override;

private:
    bool mirrorXScale = false, mirrorYScale = true;
    EDITOR_FIELDS(BulletMirroring, Component, mirrorXScale, mirrorYScale)
    bool isMirrored = false;
};

/// What the boxes break into that the bullet beside it hits.
class BulletParticleEffect : public Component {
protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnBoxCollision(Ref<Box> box);

    Ref<ParticleEffect> particleEffect;
    EDITOR_FIELDS(BulletParticleEffect, Component, particleEffect)
};

/// Makes anything with a collider hit boxes, again and again.
class TemporaryBullet : public Component, public IBullet {
public:
    void BoxCollision(Ref<Box>) override {}
    Ref<Object> Transform() override { return object; }
    Ref<ParticleEffect> ImpactEffect() const override { return impactEffect; }

private:
    Ref<ParticleEffect> impactEffect;
    EDITOR_FIELDS(TemporaryBullet, Component, impactEffect)
};

}  // namespace Zandrel
