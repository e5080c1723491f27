#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

COMPONENT(SkeletonGun);

namespace {
constexpr float kShadowAlpha = 0.5f;
}  // namespace

void SkeletonGun::OnCreated() {
    WeaponDefault::OnCreated();
    if (GameManager::orientation != GameManager::Orientation::Right) return;
    Ref<Object> shadow = skeletonAnimationShadow->object;
    shadow->SetLocalPosition({-shadow->LocalPosition().x, shadow->LocalPosition().y});
}

void SkeletonGun::OnStarted() {
    WeaponDefault::OnStarted();
    skeletonAnimation->colour.a = skeletonAnimationShadow->colour.a = 0;
    TweenAlpha(skeletonAnimation, 1, RollSeconds());
    TweenAlpha(skeletonAnimationShadow, kShadowAlpha, RollSeconds());
}

void SkeletonGun::Play(int track, const std::string& clip, bool loop) {
    for (auto& each : {skeletonAnimation, skeletonAnimationShadow}) each->Play(track, clip, loop);
}
void SkeletonGun::Queue(int track, const std::string& clip, bool loop, float delay) {
    for (auto& each : {skeletonAnimation, skeletonAnimationShadow}) each->Queue(track, clip, loop, delay);
}

void SkeletonGun::RemoveWeapon() {
    WeaponDefault::RemoveWeapon();
    float seconds = GetAnimator() ? GetAnimator()->Length(rollOutAnimation) / 3 : 0;
    TweenAlpha(skeletonAnimation, 0, seconds);
    TweenAlpha(skeletonAnimationShadow, 0, seconds);
}

void SkeletonGun::TweenAlpha(Ref<Skeleton> skeleton, float toAlpha, float seconds) {
    ChangeValue(skeleton, skeleton->colour.a, toAlpha, seconds,
                [skeleton](float alpha) { skeleton->colour.a = alpha; });
}

}  // namespace Zandrel
