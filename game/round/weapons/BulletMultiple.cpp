#include "game/round/weapons/BulletMultiple.h"

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

COMPONENT(BulletMultiple);
COMPONENT(BulletSprayRifle);
COMPONENT(WeaponMultipleBullets);

bool BulletMultiple::ResetCombo() const {
    Ref<WeaponMultipleBullets> shots = SourceWeapon() ? SourceWeapon()->object->Find<WeaponMultipleBullets>() : nullptr;
    return shots && shots->PlayMissedEffect();
}

void BulletSprayRifle::OnActivated() {
    if (trail) trail->RestartParticles();
}

// --- its weapon

void WeaponMultipleBullets::OnCreated() {
    Ref<WeaponDefault> weapon = object->Find<WeaponDefault>();
    weapon->onShotFired.Add(For(this, [this] { playMissedEffect = true; }));
    weapon->onBulletCreated.Add(this, &WeaponMultipleBullets::OnBulletCreated);
}

void WeaponMultipleBullets::OnBulletCreated(Ref<Bullet> bullet) {
    bullet->onBulletRemoved.Add(this, &WeaponMultipleBullets::OnBulletRemoved);
}

void WeaponMultipleBullets::OnBulletRemoved(Ref<Bullet> bullet) {
    if (bullet->BoxCollisionCount() > 0) playMissedEffect = false;
}

}  // namespace Zandrel
