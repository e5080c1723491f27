#include "engine/Skeleton.h"
#include "game/Zandrel.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

namespace {
constexpr float kBlinkVolume = 0.25f, kSecondBlinkDelay = 0.2f;
}  // namespace

/// A small gesture of a figure that waits, twice each time.
class SkeletonGunEyeEffect : public Component {
protected:
    void OnStarted() override {
        skeletonGun = object->Find<SkeletonGun>();
        skeletonGun->SkeletonAnimation()->onStart.Add(this, &SkeletonGunEyeEffect::AnimationStarted);
        AnimationStarted(0);
    }

private:
    void AnimationStarted(int track) {
        if (track != 0) return;
        const Skeleton::Entry* present = skeletonGun->SkeletonAnimation()->Current(0);
        if (!present || present->clip != idleAnimationName) return blinking.Kill();
        if (!blinking.IsRunning())
            blinking = Every(this, blinkInterval, blinkInterval, [this] { PlayBlinkAnimation(); });
    }
    void PlayBlinkAnimation() {
        Sounds()->PlayAudioClip(blinkSoundEffect, kBlinkVolume);
        for (Ref<Skeleton> figure : {skeletonGun->SkeletonAnimation(), skeletonGun->SkeletonAnimationShadow()}) {
            figure->Play(trackIndex, blinkAnimationName)->speed = animationTimeScale;
            figure->Queue(trackIndex, blinkAnimationName, false, kSecondBlinkDelay)->speed = animationTimeScale;
        }
    }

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
COMPONENT(SkeletonGunEyeEffect);

}  // namespace Zandrel
