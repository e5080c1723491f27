#pragma once

#include "game/round/weapons/SpawnPool.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

class DelayWeaponDestroy;
class LaserParticleBullet;

/// A shot is a beam that lasts a moment; until it has ended, the weapon stays.
class LaserGunBase : public Weapon {
public:
    void RemoveWeapon() override;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void FireShot() override;
    /// A beam that starts here, to be set up before ShootBeam.
    Ref<LaserParticleBullet> TakeBeam(Ref<Object> origin);
    void ShootBeam(Ref<LaserParticleBullet> beam, Ref<Object> origin);
    virtual void OnLaserShotCompleted();

private:
    Ref<LaserParticleBullet> GetBulletTemplate() const;
    void EnsurePoolTemplate();

    float secondRaycastDelay = 0;
    Ref<LaserParticleBullet> laserParticleBulletTemplate, ricochetBulletTemplate;
    EDITOR_FIELDS(LaserGunBase, Weapon, secondRaycastDelay, laserParticleBulletTemplate, ricochetBulletTemplate)

    Ref<DelayWeaponDestroy> delayWeaponDestroy;
    std::unique_ptr<SpawnPool<LaserParticleBullet>> laserBulletPool;
    Ref<LaserParticleBullet> currentPoolTemplate;
};

}  // namespace Zandrel
