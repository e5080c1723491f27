#include "game/round/weapons/guns/LaserGunBase.h"

#include "game/foundation/CLogger.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/DelayWeaponDestroy.h"
#include "game/round/weapons/abilities/BulletAbilities.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

COMPONENT(LaserGunBase);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
}  // namespace

void LaserGunBase::OnCreated() {
    Weapon::OnCreated();
    delayWeaponDestroy = object->Find<DelayWeaponDestroy>();
}

void LaserGunBase::OnStarted() {
    Weapon::OnStarted();
    if (secondRaycastDelay >= fireRate) {
        CLogger::LogError("[LaserGunBase]: secondRaycastDelay shouldn't be >= fireRate");
    }
}

void LaserGunBase::FireShot() {
    Weapon::FireShot();
    delayWeaponDestroy->ShotFired();
    GetAmmunition()->RemoveBullet();
}

// --- the beam

Ref<LaserParticleBullet> LaserGunBase::GetBulletTemplate() const {
    return RicochetAbility::RicochetEnabled && ricochetBulletTemplate ? ricochetBulletTemplate
                                                                      : laserParticleBulletTemplate;
}

void LaserGunBase::EnsurePoolTemplate() {
    if (laserBulletPool && currentPoolTemplate == GetBulletTemplate()) return;
    currentPoolTemplate = GetBulletTemplate();
    laserBulletPool = std::make_unique<SpawnPool<LaserParticleBullet>>(currentPoolTemplate, kCapacity, kMaxIdle);
}

Ref<LaserParticleBullet> LaserGunBase::TakeBeam(Ref<Object> origin) {
    EnsurePoolTemplate();
    return laserBulletPool->Get(origin->Position(), origin->Angle());
}

void LaserGunBase::ShootBeam(Ref<LaserParticleBullet> beam, Ref<Object> origin) {
    beam->onLaserShotCompleted.Add(this, &LaserGunBase::OnLaserShotCompleted);
    beam->Initialize(origin, secondRaycastDelay);
}

void LaserGunBase::OnLaserShotCompleted() {
    delayWeaponDestroy->ShotCompleted();
    GetAmmunition()->OnBulletRemoved();
}

void LaserGunBase::RemoveWeapon() {
    laserBulletPool.reset();
    Weapon::RemoveWeapon();
}

}  // namespace Zandrel
