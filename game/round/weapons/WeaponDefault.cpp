#include "game/round/weapons/WeaponDefault.h"

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/Ammunition.h"

namespace Zandrel {

COMPONENT(WeaponDefault);
COMPONENT(WeaponAutofiring);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
}  // namespace

void WeaponDefault::OnStarted() {
    force = static_cast<float>(CurrentLevelWeaponStats().ShotPower());
    UseNormalBullet();
    Weapon::OnStarted();
}

// --- which projectile

void WeaponDefault::UseBullet(Ref<Bullet> bullet, Ref<ParticleEffect> muzzleFlash) {
    bulletToUse = bullet;
    muzzleFlashToUse = muzzleFlash;
    if (activeMuzzleFlash) Destroy(activeMuzzleFlash->object);
    activeMuzzleFlash = {};
}
void WeaponDefault::UseNormalBullet() { UseBullet(bulletTemplate, muzzleFlashTemplate); }
void WeaponDefault::UseAlternativeBullet() {
    UseBullet(alternativeBulletTemplate,
              alternativeMuzzleFlashTemplate ? alternativeMuzzleFlashTemplate : muzzleFlashTemplate);
}

// --- a shot

void WeaponDefault::WillShoot() {
    nextShotPosition = ShotPoint()->Position();
    nextShotDirection = ShotPoint()->Right();
}

void WeaponDefault::FireShot() {
    Weapon::FireShot();
    nextShotIsExtra = !GetAmmunition()->HasAmmo();
    if (CreateBulletsExternal.HasListeners()) {
        CreateBulletsExternal.Raise();
    } else {
        CreateBullet();
    }
    if (muzzleFlashTemplate) PlayOrCreateMuzzleFlash();
    GetAmmunition()->RemoveBullet();
}

void WeaponDefault::PlayOrCreateMuzzleFlash() {
    if (!activeMuzzleFlash) activeMuzzleFlash = Instantiate(muzzleFlashToUse, muzzlePoint);
    activeMuzzleFlash->RestartParticles();
}

Ref<Bullet> WeaponDefault::CreateBullet(Vec2 direction) {
    Ref<Bullet> bullet = TakeBullet(bulletToUse, nextShotPosition, direction.Angle());
    bullet->object->Find<Body>()->Push(direction.Normalized() * force);
    bullet->SetSourceWeapon(this);
    onBulletCreated.Raise(bullet);
    return bullet;
}

Ref<Bullet> WeaponDefault::TakeBullet(Ref<Bullet> kind, Vec2 position, float angle) {
    Ref<Bullet> bullet = pools.try_emplace(kind, kind, kCapacity, kMaxIdle).first->second.Get(position, angle);
    Ref<Body> body = bullet->object->Find<Body>();
    body->SetVelocity({});
    body->SetSpin(0);
    if (nextShotIsExtra) bullet->SetExtraBullet();
    return bullet;
}

void WeaponDefault::RemoveWeapon() {
    if (activeMuzzleFlash) Destroy(activeMuzzleFlash->object);
    Weapon::RemoveWeapon();
}

// --- by itself

void WeaponAutofiring::OnRollInCompleted() {
    WeaponDefault::OnRollInCompleted();
    shots = Every(this, initialDelay, fireRate, [this] { AutoFireShot(); });
}

void WeaponAutofiring::WillRemoveWeapon() {
    WeaponDefault::WillRemoveWeapon();
    shots.Kill();
}

Ref<Bullet> WeaponAutofiring::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    bullet->DontResetComboOnMiss();
    return bullet;
}

}  // namespace Zandrel
