#include "game/round/weapons/guns/ChickenGun.h"

#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(ChickenGun);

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

}  // namespace Zandrel
