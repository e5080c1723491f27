#pragma once

#include "engine/Skeleton.h"
#include "game/Zandrel.h"

namespace Zandrel {

class SkeletonGun;

/// A small gesture of a figure that waits, twice each time.
class SkeletonGunEyeEffect : public Component {
protected:
    void OnStarted() override;

private:
    void AnimationStarted(int track);
    void PlayBlinkAnimation();

    std::string idleAnimationName, blinkAnimationName;
    int trackIndex = 1;
    float animationTimeScale = 1;
    float blinkInterval = 0;
    Ref<Sound> blinkSoundEffect;
    EDITOR_FIELDS(SkeletonGunEyeEffect, Component, idleAnimationName, blinkAnimationName, trackIndex,
                  animationTimeScale, blinkInterval, blinkSoundEffect)

    Ref<SkeletonGun> skeletonGun;
    Tween blinking;
};

}  // namespace Zandrel
