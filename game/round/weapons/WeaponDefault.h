#pragma once

#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/SpawnPool.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

class ParticleEffect;

/// Fires projectiles.
class WeaponDefault : public Weapon {
public:
    Event<Ref<Bullet>> onBulletCreated;
    Event<> CreateBulletsExternal;  ///< who listens makes the projectiles of a shot instead

    virtual Ref<Bullet> CreateBullet() { return CreateBullet(nextShotDirection); }
    virtual Ref<Bullet> CreateBullet(Vec2 direction);
    /// The second kind, which an ability chooses.
    virtual void UseAlternativeBullet();
    virtual void UseNormalBullet();
    Ref<Bullet> DefaultBulletTemplate() const { return bulletTemplate; }
    float GetBulletSpeed() const override { return force; }
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void WillShoot() override;
    void FireShot() override;
    virtual void PlayOrCreateMuzzleFlash();

    /// A projectile at the place and angle, at rest.
    Ref<Bullet> TakeBullet(Ref<Bullet> bullet, Vec2 position, float angle);
    void UseBullet(Ref<Bullet> bullet, Ref<ParticleEffect> muzzleFlash);
    Ref<Object> MuzzlePoint() const { return muzzlePoint; }
    Ref<ParticleEffect> MuzzleFlashToUse() const { return muzzleFlashToUse; }

    float force = 0;  // the impulse of a projectile
    Vec2 nextShotPosition, nextShotDirection;
    bool nextShotIsExtra = false;  // the magazine is empty; letting go of an aim fires all the same
    Ref<Bullet> bulletToUse;
    Ref<ParticleEffect> activeMuzzleFlash;

private:
    Ref<Object> muzzlePoint;
    Ref<Bullet> bulletTemplate, alternativeBulletTemplate;
    Ref<ParticleEffect> muzzleFlashTemplate, alternativeMuzzleFlashTemplate;
    EDITOR_FIELDS(WeaponDefault, Weapon, muzzlePoint, bulletTemplate, alternativeBulletTemplate, muzzleFlashTemplate,
                  alternativeMuzzleFlashTemplate)

    Ref<ParticleEffect> muzzleFlashToUse;
    std::unordered_map<Ref<Bullet>, SpawnPool<Bullet>> pools;  // by template
};

/// Fires by itself as long as it is out.
class WeaponAutofiring : public WeaponDefault {
public:
    void RegisterFire() override {}
    void WillRemoveWeapon() override;
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet() override;

protected:
    void OnRollInCompleted() override;
    virtual void AutoFireShot() { FireShot(); }

private:
    float initialDelay = 0;
    EDITOR_FIELDS(WeaponAutofiring, WeaponDefault, initialDelay)

    Tween shots;
};

}  // namespace Zandrel
