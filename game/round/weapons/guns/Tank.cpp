#include "game/round/weapons/guns/Tank.h"

#include "game/round/CameraShake.h"
#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

COMPONENT(Tank);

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
