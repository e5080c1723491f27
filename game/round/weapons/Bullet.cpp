#include "game/round/weapons/Bullet.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/CameraZoom.h"
#include "game/round/boxes/BoxGameOver.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(Bullet);

void Bullet::OnCreated() {
    bulletCollider = object->Find<Collider>();
    originalIsTrigger = bulletCollider && bulletCollider->IsTrigger();
}

void Bullet::SetPiercing(bool piercing) {
    isPiercing = piercing;
    if (bulletCollider) bulletCollider->SetTrigger(piercing || originalIsTrigger);
}

bool Bullet::AnyInPlay(Ref<Weapon> weapon) {
    std::vector<Ref<Bullet>> all = World::FindAll<Bullet>();
    return std::any_of(all.begin(), all.end(), [&](const Ref<Bullet>& b) {
        return !b->bulletRemoved && !b->extraBullet && b->sourceWeapon == weapon;
    });
}

void Bullet::BoxCollision(Ref<Box> box) {
    CountBoxCollision();
    if (Ref<BoxGameOver> black = box.As<BoxGameOver>(); black && makesHarmless) black->SetKillable(true);
    onBoxCollision.Raise(box);
    if (ShouldRemoveOnBoxCollision()) RemoveBullet();
    if (impactSound) Sounds()->PlayAudioClip(impactSound, impactSoundVolume);
}

// --- leaving the picture

/// Above there is as much room as boxes have below. A near camera takes none away: a shot may start beside its picture.
bool Bullet::IsBulletOutOfScreen() const {
    Vec2 corner = CameraZoom::Instance()->Corner(), place = object->Position();
    float below = BoxManager::Instance()->RemoveBoxPosY();
    return std::abs(place.x) > corner.x || place.y < below || place.y > -below;
}

void Bullet::OnFrame() {
    if (outOfScreenRemoveTriggered || !IsBulletOutOfScreen()) return;
    outOfScreenRemoveTriggered = true;
    BulletManager::Instance()->OnProjectileMissed(ResetCombo());
    WillRemoveBulletBecauseOutOfScreen();
}

// --- the end of its use

void Bullet::NotifyBulletRemovedListeners() {
    if (!std::exchange(bulletRemovedEventInvoked, true)) onBulletRemoved.Raise(this);
}

void Bullet::NotifyBulletManager() {
    if (!std::exchange(bulletManagerNotified, true) && BulletManager::Instance()) {
        BulletManager::Instance()->OnBulletRemoved();
    }
}

void Bullet::RemoveBullet() {
    if (std::exchange(bulletRemoved, true)) return;
    NotifyBulletRemovedListeners();
    NotifyBulletManager();
    if (!returnToPoolAction) return Destroy(Ref<Object>(object));
    object->SetActive(false);
    ResetBullet();
    std::exchange(returnToPoolAction, {})();
}

void Bullet::OnDisposed() {
    if (!std::exchange(bulletRemoved, true)) NotifyBulletManager();
}

void Bullet::ResetBullet() {
    boxCollisionCount = 0;
    outOfScreenRemoveTriggered = extraBullet = makesHarmless = false;
    bulletRemovedEventInvoked = bulletManagerNotified = false;
    resetCombo = true;
    onBoxCollision.Clear();
    onBulletRemoved.Clear();
    SetPiercing(false);
}

}  // namespace Zandrel
