#include "game/round/weapons/BulletWithParticleTrail.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/FreezeManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(BulletWithParticleTrail);
COMPONENT(BulletFire);
COMPONENT(BulletFreeze);
COMPONENT(ChainLightningBullet);

// --- the trail

void BulletWithParticleTrail::OnActivated() {
    if (!trail) return;
    trailFadeRoutine.Stop();
    TakeTrailBack(this, trail);
    trail->RestartParticles();
}

void BulletWithParticleTrail::RemoveBullet() {
    LeaveTrail();
    Bullet::RemoveBullet();
}

void BulletWithParticleTrail::LeaveTrail() {
    Ref<ParticleManager> keeper = ParticleManager::Instance();
    if (!trail || !trail->IsPlaying() || !keeper) return;
    trail->StopParticles();
    trail->object->SetParent(keeper->object);
    trailFadeRoutine = ExtensionMethods::CallAfterDelay(
        keeper.Get(), [bullet = Ref(this), trail = trail] { TakeTrailBack(bullet, trail); }, GetTrailLifetime());
}

/// A trail whose bullet has gone meanwhile goes, too.
void BulletWithParticleTrail::TakeTrailBack(Ref<BulletWithParticleTrail> bullet, Ref<ParticleEffect> trail) {
    if (!bullet) return Destroy(trail->object);
    trail->ClearParticles();
    trail->object->SetParent(bullet->object, Keep::Local);
    trail->object->SetLocalPosition({});
    trail->object->SetLocalAngle(0);
}

// --- cold

void BulletFreeze::BoxCollision(Ref<Box> box) {
    box->UpdateParticles(freezeParticles);
    BulletWithParticleTrail::BoxCollision(box);
    if (FreezeManager::Instance()) FreezeManager::Instance()->FreezeBoxes(freezeEffect);
}

// --- lightning

void ChainLightningBullet::OnFrame() {
    if (!isLingeringBeforeRemoval) BulletWithParticleTrail::OnFrame();
}

void ChainLightningBullet::RemoveBullet() {
    if (isLingeringBeforeRemoval) return;
    if (BoxCollisionCount() == 0) return BulletWithParticleTrail::RemoveBullet();
    isLingeringBeforeRemoval = true;
    NotifyBulletRemovedListeners();
    object->Find<Body>()->SetVelocity({});
    object->Find<Body>()->SetSpin(0);
    object->Find<Collider>()->SetEnabled(false);
    ExtensionMethods::CallAfterDelay(this, [this] { BulletWithParticleTrail::RemoveBullet(); }, lingerDuration);
}

void ChainLightningBullet::ResetBullet() {
    BulletWithParticleTrail::ResetBullet();
    ShouldBounce = isLingeringBeforeRemoval = false;
    object->Find<Collider>()->SetEnabled(true);
}

}  // namespace Zandrel
