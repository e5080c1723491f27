#pragma once

#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

/// A bird that waits, opens its beak while the player aims, and spits. It always finishes spitting.
class ChickenGun : public SkeletonGun {
public:
    void ResetAimWithoutShot() override;

protected:
    void OnCreated() override;
    void StartAim() override;
    void FireShot() override;

private:
    void AnimationCompleted(int track);
    void ShowAim(bool aiming);
    EDITOR_FIELDS(ChickenGun, SkeletonGun)

    bool isShootAnimationPlaying = false;
};

}  // namespace Zandrel
