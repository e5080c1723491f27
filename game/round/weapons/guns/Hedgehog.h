#pragma once

#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/PingPongMovement.h"
#include "game/round/weapons/WeaponSounds.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

/// He is his own shot: one box, or the edge of the picture, and he is back. His ability lets him bounce about.
class Hedgehog : public SkeletonGun, public IBullet {
public:
    bool CanShoot() const override { return SkeletonGun::CanShoot() && !isFlying; }
    void UpdateOriginPosition(Vec2 position) override;
    void ResetAimWithoutShot() override;
    using SkeletonGun::CreateBullet;
    Ref<Bullet> CreateBullet() override { return {}; }

    void BoxCollision(Ref<Box> box) override;
    Ref<Object> Transform() override { return object; }
    Ref<ParticleEffect> ImpactEffect() const override { return impactEffect; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void StartAim() override;
    void SetRotation(float angle) override;
    void FireShot() override;

private:
    void OnAbilityToggled(bool active) { active ? ActivateAbility() : DeactivateAbility(); }
    void ActivateAbility();
    void DeactivateAbility();
    void OnHitScreenEdge();
    void Leave();
    void SetBackToOriginalPos();
    void ShowRounds(bool visible);
    void SetAimAnimation();
    void SetIdleAnimation();
    void ResetAnimation();

    Ref<Object> stand;  // stays where he starts
    Ref<ParticleEffect> impactEffect;
    Ref<Body> rb2d;
    Ref<ScreenEdgeClamper> edgeDetector;
    WeaponSounds::WeaponSoundData spinningSound;
    float abilityForce = 0;
    int maxAbilityBounces = 0;
    EDITOR_FIELDS(Hedgehog, SkeletonGun, stand, impactEffect, rb2d, edgeDetector, spinningSound, abilityForce,
                  maxAbilityBounces)

    HeldSound spinning;
    Routine spinningStartRoutine;
    bool isFlying = false, isAbilityActive = false;
    Vec2 defaultPos;
    PingPongMovement pingPongMovement;
};

}  // namespace Zandrel
