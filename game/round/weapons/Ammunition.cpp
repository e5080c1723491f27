#include "game/round/weapons/Ammunition.h"

#include "game/collection/WeaponLevelable.h"
#include "game/round/GameManager.h"
#include "game/round/Lesson.h"
#include "game/round/weapons/Bullet.h"

namespace Zandrel {

COMPONENT(Ammunition);

void Ammunition::Fill(const WeaponStats& stats) {
    if (maxBulletAmmo <= 0) maxBulletAmmo = stats.Ammunition();
    AddBullet(maxBulletAmmo);
}

void Ammunition::AddBullet(int count) {
    bulletAmmo = std::min(bulletAmmo + count, maxBulletAmmo);
    if (bulletAmmo > 0) lastBulletGone = false;
    onBulletCountChanged.Raise();
}

void Ammunition::RemoveBullet() {
    if (bulletAmmo == 0 || infiniteAmmo || Lesson::TutorialActiveOrWillBeActive) return;
    bulletAmmo--;
    onBulletCountChanged.Raise();
}

void Ammunition::SetBulletLimit(int limit) {
    maxBulletAmmo = limit;
    bulletAmmo = std::min(bulletAmmo, limit);
}

void Ammunition::OnBulletRemoved(Ref<Bullet> bullet) {
    // Of a shot with several projectiles only one is marked, but the last one in play decides.
    if (bullet->IsLastBullet()) lastBulletGone = true;
    if (lastBulletGone && !Bullet::AnyInPlay(bullet->SourceWeapon())) OnBulletRemoved();
}

void Ammunition::OnBulletRemoved() {
    if (!HasAmmo()) GameManager::Instance()->CheckGameOver(GameManager::GameOverReason::Ammunition);
}

}  // namespace Zandrel
