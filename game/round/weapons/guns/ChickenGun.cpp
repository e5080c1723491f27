#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

/// A bird that waits, opens its beak while the player aims, and spits. It always finishes spitting.
class ChickenGun : public SkeletonGun {
public:
    void ResetAimWithoutShot() override {
        SkeletonGun::ResetAimWithoutShot();
        ShowAim(false);
    }

protected:
    void OnCreated() override {
        SkeletonGun::OnCreated();
        SkeletonAnimation()->onComplete.Add(this, &ChickenGun::AnimationCompleted);
    }
    void StartAim() override {
        SkeletonGun::StartAim();
        ShowAim(true);
    }
    void FireShot() override {
        SkeletonGun::FireShot();
        isShootAnimationPlaying = true;
        Play(0, "03shot");
    }

private:
    void AnimationCompleted(int track) {
        if (track == 0 && std::exchange(isShootAnimationPlaying, false)) ShowAim(InputHandler()->IsAiming());
    }
    void ShowAim(bool aiming) {
        if (isShootAnimationPlaying) return;
        Play(0, aiming ? "02aim" : "01idle", !aiming);
        if (aiming) Queue(0, "02aim_loop", true);
    }
    EDITOR_FIELDS(ChickenGun, SkeletonGun)

    bool isShootAnimationPlaying = false;
};
COMPONENT(ChickenGun);

}  // namespace Zandrel
