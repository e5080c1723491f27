#include "game/round/weapons/guns/SkeletonGunEyeEffect.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

COMPONENT(SkeletonGunEyeEffect);

namespace {
constexpr float kBlinkVolume = 0.25f, kSecondBlinkDelay = 0.2f;
}  // namespace

void SkeletonGunEyeEffect::OnStarted() {
    skeletonGun = object->Find<SkeletonGun>();
    skeletonGun->SkeletonAnimation()->onStart.Add(this, &SkeletonGunEyeEffect::AnimationStarted);
    AnimationStarted(0);
}

void SkeletonGunEyeEffect::AnimationStarted(int track) {
    if (track != 0) return;
    const Skeleton::Entry* present = skeletonGun->SkeletonAnimation()->Current(0);
    if (!present || present->clip != idleAnimationName) return blinking.Kill();
    if (!blinking.IsRunning()) blinking = Every(this, blinkInterval, blinkInterval, [this] { PlayBlinkAnimation(); });
}

void SkeletonGunEyeEffect::PlayBlinkAnimation() {
    Sounds()->PlayAudioClip(blinkSoundEffect, kBlinkVolume);
    for (Ref<Skeleton> figure : {skeletonGun->SkeletonAnimation(), skeletonGun->SkeletonAnimationShadow()}) {
        figure->Play(trackIndex, blinkAnimationName)->speed = animationTimeScale;
        figure->Queue(trackIndex, blinkAnimationName, false, kSecondBlinkDelay)->speed = animationTimeScale;
    }
}

}  // namespace Zandrel
