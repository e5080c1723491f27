#pragma once

#include "engine/Collider.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

/// A way of its own in which a skin takes hits, such as a ball that is kicked away.
class ISpecialBoxCollisionHandler {
public:
    virtual ~ISpecialBoxCollisionHandler() = default;
    virtual bool ShouldHandleProjectileCollision(Ref<Box> box) = 0;
    virtual void HandleProjectileCollision(Ref<Box> box, Ref<IBullet> bullet) = 0;
    /// True if it has taken over the delayed destruction.
    virtual bool HandleDelayedProjectileCollision(Ref<Box> box) = 0;
    virtual void ResetState() = 0;
};

/// Turns contacts with projectiles into hits. The first one counts; then the collider is off until it is reset.
class BoxCollisionForwarder : public Component {
public:
    void DisableCollision();
    void ResetCollision();
    bool ShowBulletImpactParticle = true;

protected:
    void OnCreated() override;
    void OnOverlapBegan(Collider& other) override;
    void OnCollided(Collider& other) override;
    void OnParticleContact(Particles& particles) override;
    virtual bool CanCollide(const Collider& other) const;
    void HandleCollision(Collider& other);

    bool collidedWithProjectile = false;

private:
    EDITOR_FIELDS(BoxCollisionForwarder, Component)

    Ref<Box> box;
    Ref<Collider> ownCollider;
};

/// Every contact counts.
class BoxCountdownCollisionForwarder : public BoxCollisionForwarder {
protected:
    void OnOverlapBegan(Collider& other) override;
    bool CanCollide(const Collider& other) const override;
    EDITOR_FIELDS(BoxCountdownCollisionForwarder, BoxCollisionForwarder)
};

}  // namespace Zandrel
