#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/BulletInterface.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/PingPongMovement.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponSounds.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

/// He is his own shot: one box, or the edge of the picture, and he is back. His ability lets him bounce about.
class Hedgehog : public SkeletonGun, public IBullet {
public:
    bool CanShoot() const override { return SkeletonGun::CanShoot() && !isFlying; }
    void UpdateOriginPosition(Vec2 position) override;
    void SwitchOrientation() override;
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
COMPONENT(Hedgehog);

void Hedgehog::OnStarted() {
    SkeletonGun::OnStarted();
    defaultPos = object->Position();
    pingPongMovement = PingPongMovement(rb2d, edgeDetector, abilityForce, maxAbilityBounces);
    edgeDetector->OnHitScreenEdge.Add(this, &Hedgehog::OnHitScreenEdge);
    if (!AbilityHandler()) return;
    Ref<PingPongAbility> ability = AbilityHandler()->Ability().As<PingPongAbility>();
    ability->OnToggled.Add(this, &Hedgehog::OnAbilityToggled);
    if (ability->IsActive()) ActivateAbility();
}

void Hedgehog::OnFrame() {
    spinning.FollowPause();
    stand->SetPosition(defaultPos);
}

void Hedgehog::UpdateOriginPosition(Vec2 position) {
    defaultPos = position;
    if (!isFlying) SkeletonGun::UpdateOriginPosition(position);
}

void Hedgehog::SwitchOrientation() {
    SkeletonGun::SwitchOrientation();
    defaultPos.x = -defaultPos.x;
}

void Hedgehog::SetRotation(float angle) {
    if (!isFlying) SkeletonGun::SetRotation(angle);
}

// --- there and back

void Hedgehog::FireShot() {
    if (isFlying) return;
    SkeletonGun::FireShot();
    Leave();
    rb2d->Push(ShotPoint()->Right() * force);
}

void Hedgehog::Leave() {
    isFlying = true;
    ShowRounds(false);
    ResetAnimation();
    Play(0, "Spinning", true);
}

void Hedgehog::BoxCollision(Ref<Box>) {
    if (isFlying && !isAbilityActive) SetBackToOriginalPos();
}

void Hedgehog::OnHitScreenEdge() {
    if (!isFlying || willRemoveWeapon) return;
    if (isAbilityActive) return (void)pingPongMovement.BounceFromWall();
    SetBackToOriginalPos();
    BulletManager::Instance()->OnProjectileMissed(true);
}

void Hedgehog::SetBackToOriginalPos() {
    pingPongMovement.StopBounce();
    object->SetPosition(defaultPos);
    isFlying = isAbilityActive = false;
    if (willRemoveWeapon || !IsActiveAndEnabled()) return;
    ShowRounds(true);
    GetAmmunition()->OnBulletRemoved();
    InputHandler()->IsAiming() ? SetAimAnimation() : SetIdleAnimation();
}

void Hedgehog::ShowRounds(bool visible) {
    if (BulletInterface()) BulletInterface()->Find<Zandrel::BulletInterface>()->SetVisible(visible);
}

// --- his ability

void Hedgehog::ActivateAbility() {
    if (std::exchange(isAbilityActive, true)) return;
    Leave();
    pingPongMovement.StartBounce(ShotPoint()->Right());
    ClearTrajectory();
}

void Hedgehog::DeactivateAbility() {
    if (isAbilityActive) SetBackToOriginalPos();
}

// --- what he looks and sounds like

namespace {
constexpr float kCurlSeconds = 0.9f;  // before the end of his crouching
constexpr float kSwooshDelay = 0.3f, kSoundDelay = 0.2f;
}  // namespace

void Hedgehog::StartAim() {
    SkeletonGun::StartAim();
    if (!isFlying) SetAimAnimation();
}

void Hedgehog::ResetAimWithoutShot() {
    SkeletonGun::ResetAimWithoutShot();
    if (!isFlying) SetIdleAnimation();
}

void Hedgehog::SetAimAnimation() {
    ResetAnimation();
    Play(0, "Aiming");
    Queue(0, "Spinning", true, -kCurlSeconds);
    Queue(1, "Spinning_effects", true, kSwooshDelay);
    spinningStartRoutine = ExtensionMethods::CallAfterDelay(
        this, [this] { spinning.Start(spinningSound.sound, spinningSound.volume); }, kSoundDelay);
}

void Hedgehog::SetIdleAnimation() {
    ResetAnimation();
    Play(0, "Idle", true);
}

void Hedgehog::ResetAnimation() {
    for (auto& each : {SkeletonAnimation(), SkeletonAnimationShadow()}) each->Clear(1);
    spinningStartRoutine.Stop();
    spinning.Stop();
}

}  // namespace Zandrel
