#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

class OIIACatRotationAnimation;
class ScreenEdgeClamper;

/// Throws itself at the boxes and flies back to its place from the edge of the picture. Evolved, it is larger.
class OIIAPowerup : public Weapon, public IBullet, public IEvolvable {
public:
    bool CanShoot() const override { return Weapon::CanShoot() && !isFlying; }
    float GetBulletSpeed() const override { return currentForce; }
    void UpdateOriginPosition(Vec2 position) override;
    void RemoveWeapon() override;

    void BoxCollision(Ref<Box> box) override;
    Ref<Object> Transform() override { return object; }
    Ref<ParticleEffect> ImpactEffect() const override { return impactEffect; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void SetRotation(float angle) override;
    void FireShot() override;
    void OnFormChanged() override;

    virtual void SetBackToOriginalPos();
    virtual void LeaveEdge() { StartBounceBack(); }
    void Fly(Vec2 direction, float force);
    void StartBounceBack();
    float CurrentForce() const { return currentForce; }
    Ref<Object> Stand() const { return stand; }
    Ref<Body> GetBody() const { return rb2d; }
    Ref<ScreenEdgeClamper> EdgeDetector() const { return edgeDetector; }
    Ref<OIIACatRotationAnimation> Spinning() const { return catAnim; }

private:
    void OnHitScreenEdge();
    bool HasReachedOriginalPosition() const;
    void Stop();

    Ref<Object> stand;  // stays where it starts
    Ref<Body> rb2d;
    Ref<OIIACatRotationAnimation> catAnim;
    Ref<ScreenEdgeClamper> edgeDetector;
    Ref<ParticleEffect> impactEffect;
    float defaultForce = 0;
    bool onlyDestroySingle = false;  // it comes back with the first box
    float evolvedScaleMultiplier = 1;
    EDITOR_FIELDS(OIIAPowerup, Weapon, stand, rb2d, catAnim, edgeDetector, impactEffect, defaultForce,
                  onlyDestroySingle, evolvedScaleMultiplier)

    bool isFlying = false, isBouncingBack = false;
    Vec2 defaultPos;
    float currentForce = 0;
};

}  // namespace Zandrel
