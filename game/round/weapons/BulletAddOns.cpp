#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

/// Turns the picture of a shot over when the weapon stands on the right.
class BulletMirroring : public Component {
protected:
    void OnActivated() override {
        bool isOnRight = GameManager::orientation == GameManager::Orientation::Right;
        if (std::exchange(isMirrored, isOnRight) == isOnRight) return;
        object->SetScale(object->Scale() * Vec2{mirrorXScale ? -1.0f : 1.0f, mirrorYScale ? -1.0f : 1.0f});
    }

private:
    bool mirrorXScale = false, mirrorYScale = true;
    EDITOR_FIELDS(BulletMirroring, Component, mirrorXScale, mirrorYScale)
    bool isMirrored = false;
};
COMPONENT(BulletMirroring);

/// What the boxes break into that the bullet beside it hits.
class BulletParticleEffect : public Component {
protected:
    // A bullet forgets its listeners after each use.
    void OnActivated() override {
        object->Find<Bullet>()->onBoxCollision.Add(this, &BulletParticleEffect::OnBoxCollision);
    }
    void OnDeactivated() override {
        object->Find<Bullet>()->onBoxCollision.Remove(this, &BulletParticleEffect::OnBoxCollision);
    }

private:
    void OnBoxCollision(Ref<Box> box) { box->UpdateParticles(particleEffect); }

    Ref<ParticleEffect> particleEffect;
    EDITOR_FIELDS(BulletParticleEffect, Component, particleEffect)
};
COMPONENT(BulletParticleEffect);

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
COMPONENT(TemporaryBullet);

}  // namespace Zandrel
