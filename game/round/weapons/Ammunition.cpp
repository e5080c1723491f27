#include "game/round/weapons/Ammunition.h"

#include "game/round/GameManager.h"
#include "game/round/Lesson.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(Ammunition);

void Ammunition::Fill(const WeaponStats& stats) {
    if (maxBulletAmmo <= 0) maxBulletAmmo = std::max(0, stats.Ammunition());
    if (maxBulletAmmo == 0) SetInfiniteAmmo();
    AddBullet(maxBulletAmmo);
}

void Ammunition::AddBullet(int count) {
    bulletAmmo = std::min(bulletAmmo + count, maxBulletAmmo);
    onBulletCountChanged.Raise();
}

void Ammunition::RemoveBullet() {
    if (bulletAmmo == 0 || IsInfinite() || Lesson::TutorialActiveOrWillBeActive) return;
    bulletAmmo--;
    onBulletCountChanged.Raise();
}

void Ammunition::SetBulletLimit(int limit) {
    maxBulletAmmo = limit;
    bulletAmmo = std::min(bulletAmmo, limit);
}

void Ammunition::OnBulletRemoved() {
    if (HasAmmo() || Bullet::AnyInPlay(object->Find<Weapon>())) return;
    GameManager::Instance()->CheckGameOver(GameManager::GameOverReason::Ammunition);
}

}  // namespace Zandrel
