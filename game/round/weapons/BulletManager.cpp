#include "game/round/weapons/BulletManager.h"

#include "game/round/GameManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(BulletManager);

void BulletManager::OnCreated() {
    Singleton::OnCreated();
    WeaponManager::onWeaponCreated.Add(this, &BulletManager::OnWeaponCreated);
    GameManager::onGameRespawn.Add(this, &BulletManager::ResetBullets);
}

void BulletManager::OnWeaponCreated(Ref<Weapon> weapon) { activeWeaponAmmo = weapon->GetAmmunition(); }

void BulletManager::AddBullet(int count) {
    if (activeWeaponAmmo) activeWeaponAmmo->AddBullet(count);
}
void BulletManager::ResetBullets() {
    if (activeWeaponAmmo) activeWeaponAmmo->AddBullet(activeWeaponAmmo->MaxBulletAmmo());
}
void BulletManager::OnBulletRemoved() {
    if (activeWeaponAmmo) activeWeaponAmmo->OnBulletRemoved();
}

}  // namespace Zandrel
