#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/SpawnPool.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/abilities/BulletAbilities.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

/// A shot is a beam that lasts a moment; until it has ended, the weapon stays.
class LaserGunBase : public Weapon {
protected:
    void OnCreated() override;
    void OnStarted() override;
    void FireShot() override;
    /// A beam that starts here, to be set up before ShootBeam.
    Ref<LaserParticleBullet> TakeBeam(Ref<Object> origin);
    void ShootBeam(Ref<LaserParticleBullet> beam, Ref<Object> origin);
    virtual void OnLaserShotCompleted();

private:
    float secondRaycastDelay = 0;
    Ref<LaserParticleBullet> laserParticleBulletTemplate, ricochetBulletTemplate;
    EDITOR_FIELDS(LaserGunBase, Weapon, secondRaycastDelay, laserParticleBulletTemplate, ricochetBulletTemplate)

    Ref<DelayWeaponDestroy> delayWeaponDestroy;
    std::unordered_map<Ref<LaserParticleBullet>, SpawnPool<LaserParticleBullet>> pools;  // by template
};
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

Ref<LaserParticleBullet> LaserGunBase::TakeBeam(Ref<Object> origin) {
    bool ricochets = RicochetAbility::RicochetEnabled && ricochetBulletTemplate;
    Ref<LaserParticleBullet> kind = ricochets ? ricochetBulletTemplate : laserParticleBulletTemplate;
    SpawnPool<LaserParticleBullet>& pool = pools.try_emplace(kind, kind, kCapacity, kMaxIdle).first->second;
    return pool.Get(origin->Position(), origin->Angle());
}

void LaserGunBase::ShootBeam(Ref<LaserParticleBullet> beam, Ref<Object> origin) {
    beam->onLaserShotCompleted.Add(this, &LaserGunBase::OnLaserShotCompleted);
    beam->Initialize(origin, secondRaycastDelay);
}

void LaserGunBase::OnLaserShotCompleted() {
    delayWeaponDestroy->ShotCompleted();
    GetAmmunition()->OnBulletRemoved();
}

/// Evolved, its beam comes back from the edges of the picture.
class LaserGun : public LaserGunBase, public IEvolvable {
public:
    float GetBulletSpeed() const override { return 10000; }

protected:
    void FireShot() override {
        LaserGunBase::FireShot();
        Ref<LaserParticleBullet> beam = TakeBeam(ShotPoint());
        beam->remainingRicochets = HasEvolved() ? ricochets : 0;
        if (GameManager::IsInSandbox()) {
            beam->SetLaserLength(sandboxLaserLength);
            beam->SetBigParticlesSettings(sandboxBigParticlesDuration, sandboxBigParticlesLifetime,
                                          sandboxBigParticlesBurstCycles);
        } else {
            beam->SetLaserLength(originalLaserLength);
            beam->SetBigParticlesSettings(originalBigParticlesDuration, originalBigParticlesLifetime,
                                          originalBigParticlesBurstCycles);
        }
        ShootBeam(beam, ShotPoint());
    }

private:
    int ricochets = 0;
    float originalLaserLength = 0, sandboxLaserLength = 0;
    float originalBigParticlesDuration = 0.25f, sandboxBigParticlesDuration = 0;
    float originalBigParticlesLifetime = 0.15f, sandboxBigParticlesLifetime = 0;
    int originalBigParticlesBurstCycles = 1, sandboxBigParticlesBurstCycles = 1;
    EDITOR_FIELDS(LaserGun, LaserGunBase, ricochets, originalLaserLength, sandboxLaserLength,
                  originalBigParticlesDuration, sandboxBigParticlesDuration, originalBigParticlesLifetime,
                  sandboxBigParticlesLifetime, originalBigParticlesBurstCycles, sandboxBigParticlesBurstCycles)
};
COMPONENT(LaserGun);

/// Two eyes that shoot in turn, and stare for a moment after each shot.
class ChipiChapaWeapon : public LaserGunBase {
public:
    float GetBulletSpeed() const override { return 1000; }
    void RemoveWeapon() override {
        resumeAnimatorRoutine.Stop();
        GetAnimator()->speed = 1;
        LaserGunBase::RemoveWeapon();
    }

protected:
    void FireShot() override {
        LaserGunBase::FireShot();
        Ref<Object> origin =
            std::exchange(useSecondLaserShotPoint, !useSecondLaserShotPoint) ? laserShotPoint2 : laserShotPoint1;
        Ref<LaserParticleBullet> beam = TakeBeam(origin);
        beam->SetLaserLength(laserLength);
        ShootBeam(beam, origin);
        GetAnimator()->speed = 0;
        resumeAnimatorRoutine.Stop();
        resumeAnimatorRoutine =
            ExtensionMethods::CallAfterDelay(this, [this] { GetAnimator()->speed = 1; }, animationFreezeAfterShot);
    }

private:
    Ref<Object> laserShotPoint1, laserShotPoint2;
    float laserLength = 0;
    float animationFreezeAfterShot = 0;
    EDITOR_FIELDS(ChipiChapaWeapon, LaserGunBase, laserShotPoint1, laserShotPoint2, laserLength,
                  animationFreezeAfterShot)

    bool useSecondLaserShotPoint = false;
    Routine resumeAnimatorRoutine;
};
COMPONENT(ChipiChapaWeapon);

}  // namespace Zandrel
