#include "game/round/weapons/guns/ChickenGun.h"

#include "game/round/CameraShake.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(ChickenGun);
COMPONENT(Tank);

// --- the bird

void ChickenGun::OnCreated() {
    SkeletonGun::OnCreated();
    SkeletonAnimation()->onComplete.Add(this, &ChickenGun::AnimationCompleted);
}

void ChickenGun::ShowAim(bool aiming) {
    if (isShootAnimationPlaying) return;
    Play(0, aiming ? "02aim" : "01idle", !aiming);
    if (aiming) Queue(0, "02aim_loop", true);
}

void ChickenGun::StartAim() {
    SkeletonGun::StartAim();
    ShowAim(true);
}

void ChickenGun::ResetAimWithoutShot() {
    SkeletonGun::ResetAimWithoutShot();
    ShowAim(false);
}

void ChickenGun::FireShot() {
    SkeletonGun::FireShot();
    isShootAnimationPlaying = true;
    Play(0, "03shot");
}

void ChickenGun::AnimationCompleted(int track) {
    if (track == 0 && std::exchange(isShootAnimationPlaying, false)) ShowAim(InputHandler()->IsAiming());
}

// --- the tank

namespace {
constexpr float kAnimationSpeed = 1.6f;
constexpr float kShakeSeconds = 0.16f, kShakeMagnitude = 0.24f;
}  // namespace

void Tank::OnStarted() {
    SkeletonGun::OnStarted();
    SkeletonAnimation()->speed = SkeletonAnimationShadow()->speed = kAnimationSpeed;
}

void Tank::FireShot() {
    SkeletonGun::FireShot();
    Play(0, "Attack");
    Queue(0, "Idle", true);
}

void Tank::TriggerShotEffects() {
    SkeletonGun::TriggerShotEffects();
    if (AbilityHandler() && AbilityHandler()->AbilityActive()) {
        CameraShake::Instance()->TriggerShake(kShakeSeconds, kShakeMagnitude);
    }
}

}  // namespace Zandrel
