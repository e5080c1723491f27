#include "game/round/weapons/ChainLightningGun.h"

#include "engine/Canvas.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/BackgroundDarkener.h"
#include "game/round/MomentSounds.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/BulletWithParticleTrail.h"

namespace Zandrel {

COMPONENT(ChainLightningGun);

namespace {
constexpr int kStrikes = 3, kMaxIdleStrikes = 10;
}  // namespace

void ChainLightningGun::OnCreated() {
    WeaponDefault::OnCreated();
    lightningStrikes = std::make_shared<ThrownPool>(lightningStrikeTemplate, kStrikes, kMaxIdleStrikes);
}

void ChainLightningGun::RemoveWeapon() {
    lightningStrikes.reset();
    WeaponDefault::RemoveWeapon();
}

void ChainLightningGun::FireShot() {
    WeaponDefault::FireShot();
    if (IsChainLightningActive) BackgroundDarkener::RequestDarken(0);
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
    if (!GetNextBox(hit)) return HandleChainEnd();
    ExtensionMethods::CallAfterDelay(
        this, [this, from = activeBounce->object->Position(), hit] { Jump(from, hit); }, boxJumpDelay);
}

void ChainLightningGun::Jump(Vec2 from, Ref<Box> hit) {
    Ref<Box> next = GetNextBox(hit);
    if (!next) return HandleChainEnd();
    nextShotPosition = from;
    CreateBullet(next->object->Position() - from)->MakeGameoverBoxKillable();
}

Ref<Box> ChainLightningGun::GetNextBox(Ref<Box> after) {
    const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
    auto next = std::find_if(boxes.begin(), boxes.end(), [&](const Ref<Box>& box) { return box != after; });
    return next == boxes.end() ? Ref<Box>() : *next;
}

// --- from above

void ChainLightningGun::HandleChainEnd() {
    if (HasEvolved()) ExtensionMethods::CallAfterDelay(this, [this] { SummonLightning(); }, lightningStrikeDelay);
}

void ChainLightningGun::SummonLightning() {
    if (!lightningStrikes) return;
    MomentSounds::Play(*object, &MomentSounds::summons);
    Vec2 above{0, static_cast<float>(Renderer::Height()) + lightningStrikeYScreenOffset};
    float y = Camera::Main()->ScreenToWorld(above).y;
    for (Ref<BoxSpawner> spawner : BoxSpawnManager::Instance()->Spawner()) {
        lightningStrikes->Throw({spawner->object->Position().x, y}, {0, -lightningStrikeSpeed});
    }
}

// --- light again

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

}  // namespace Zandrel
