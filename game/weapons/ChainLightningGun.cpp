#include "game/weapons/ChainLightningGun.h"

#include "game/foundation/BackgroundDarkener.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/Box.h"
#include "game/weapons/BulletWithParticleTrail.h"
#include "game/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

COMPONENT(ChainLightningGun);
COMPONENT(ElectroRifle);

void ChainLightningGun::FireShot() {
    WeaponDefault::FireShot();
    StartBackgroundDarken();
}

Ref<Bullet> ChainLightningGun::CreateBullet(Vec2 direction) {
    activeBounce = WeaponDefault::CreateBullet(direction).As<ChainLightningBullet>();
    activeBounce->ShouldBounce = IsChainLightningActive;
    activeBounce->onBoxCollision.Add(this, &ChainLightningGun::JumpToNextBox);
    activeBounce->onBulletRemoved.Add(this, &ChainLightningGun::OnBulletRemoved);
    activeProjectilesCount++;
    return activeBounce;
}

// --- from box to box

void ChainLightningGun::JumpToNextBox(Ref<Box> hit) {
    if (!activeBounce) return;
    activeBounce->ShouldBounce = false;
    if (!IsChainLightningActive) return;
    ExtensionMethods::CallAfterDelay(
        this, [this, from = activeBounce->object->Position(), hit] { Jump(from, hit); }, boxJumpDelay);
}

void ChainLightningGun::Jump(Vec2 from, Ref<Box> hit) {
    Ref<Box> next = GetNextBox(hit);
    if (!next) return;
    nextShotPosition = from;
    CreateBullet(next->object->Position() - from)->MakeGameoverBoxKillable();
}

Ref<Box> ChainLightningGun::GetNextBox(Ref<Box> after) {
    const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
    auto next = std::find_if(boxes.begin(), boxes.end(), [&](const Ref<Box>& box) { return box != after; });
    return next == boxes.end() ? Ref<Box>() : *next;
}

// --- the dark

void ChainLightningGun::StartBackgroundDarken() {
    BackgroundDarkener::RequestDarken(0);
}

void ChainLightningGun::OnBulletRemoved(Ref<Bullet> bullet) {
    if (bullet == activeBounce) activeBounce = {};
    if (bullet->BoxCollisionCount() == 0) return BoltHasFaded();
    ExtensionMethods::CallAfterDelay(
        this, [this] { BoltHasFaded(); }, bullet.As<ChainLightningBullet>()->GetTrailLifetime());
}

void ChainLightningGun::BoltHasFaded() {
    if (--activeProjectilesCount <= 0) BackgroundDarkener::RequestStopDarken();
}

void ChainLightningGun::OnDisposed() {
    WeaponDefault::OnDisposed();
    BackgroundDarkener::RequestStopDarken();
}

// --- the rifle

void ElectroRifle::OnStarted() {
    IsChainLightningActive = false;
    ChainLightningGun::OnStarted();
}

void ElectroRifle::StartBackgroundDarken() {
    if (!AbilityHandler() || AbilityHandler()->AbilityActive()) ChainLightningGun::StartBackgroundDarken();
}

}  // namespace Zandrel
