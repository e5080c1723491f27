#pragma once

#include "engine/Skeleton.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A figure with joints. It fades in and out, and so does its shadow, a second one that does the same.
class SkeletonGun : public WeaponDefault {
public:
    Ref<Skeleton> SkeletonAnimation() const { return skeletonAnimation; }
    Ref<Skeleton> SkeletonAnimationShadow() const { return skeletonAnimationShadow; }
    void RemoveWeapon() override;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void Play(int track, const std::string& clip, bool loop = false);
    void Queue(int track, const std::string& clip, bool loop = false, float delay = 0);

private:
    static void TweenAlpha(Ref<Skeleton> skeleton, float toAlpha, float seconds);

    Ref<Skeleton> skeletonAnimation, skeletonAnimationShadow;
    std::string rollOutAnimation;  // a third of it is the time to fade out
    EDITOR_FIELDS(SkeletonGun, WeaponDefault, skeletonAnimation, skeletonAnimationShadow, rollOutAnimation)
};

}  // namespace Zandrel
