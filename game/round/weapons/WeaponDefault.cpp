#include "game/round/weapons/WeaponDefault.h"

#include "game/collection/WeaponLevelable.h"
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
    Ref<Bullet> bullet;
    if (kind->Poolable() && !pools->disposed) {
        Pool& pool = GetOrCreatePool(kind);
        bullet = pool.Get();
        bullet->object->SetPosition(position);
        bullet->object->SetAngle(angle);
        bullet->object->SetActive(true);
        bullet->SetReturnToPoolAction([pools = pools, kind](Ref<Bullet> returned) {
            if (pools->disposed) return Destroy(returned->object);
            pools->byTemplate.at(kind)->Release(returned);
        });
    } else {
        bullet = Instantiate(kind, position, angle);
    }
    Ref<Body> body = bullet->object->Find<Body>();
    body->SetVelocity({});
    body->SetSpin(0);
    if (nextShotIsExtra) bullet->SetExtraBullet();
    return bullet;
}

// --- projectiles are used again

WeaponDefault::Pool& WeaponDefault::GetOrCreatePool(Ref<Bullet> kind) {
    std::shared_ptr<Pool>& pool = pools->byTemplate[kind];
    if (pool) return *pool;
    pool = std::make_shared<Pool>(
        [kind] {
            Ref<Bullet> bullet = Instantiate(kind);
            bullet->object->SetActive(false);
            return bullet;
        },
        [](Ref<Bullet> bullet) { bullet->PrepareForReuse(); },
        [](Ref<Bullet> bullet) {
            bullet->ResetBullet();
            bullet->object->SetActive(false);
        },
        [](Ref<Bullet> bullet) {
            if (bullet) Destroy(bullet->object);
        },
        kCapacity, kMaxIdle);
    return *pool;
}

void WeaponDefault::DisposePools() {
    if (std::exchange(pools->disposed, true)) return;
    for (auto& [kind, pool] : pools->byTemplate) pool->Clear();
    pools->byTemplate.clear();
}

void WeaponDefault::RemoveWeapon() {
    DisposePools();
    if (activeMuzzleFlash) Destroy(activeMuzzleFlash->object);
    Weapon::RemoveWeapon();
}

void WeaponDefault::OnDisposed() {
    DisposePools();
    Weapon::OnDisposed();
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
