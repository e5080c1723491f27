#include "game/round/weapons/BulletAddOns.h"

#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/Bullet.h"

namespace Zandrel {

COMPONENT(BulletMirroring);
COMPONENT(BulletParticleEffect);
COMPONENT(TemporaryBullet);

void BulletMirroring::OnActivated() {
    bool isOnRight = GameManager::orientation == GameManager::Orientation::Right;
    if (std::exchange(isMirrored, isOnRight) == isOnRight) return;
    object->SetScale(object->Scale() * Vec2{mirrorXScale ? -1.0f : 1.0f, mirrorYScale ? -1.0f : 1.0f});
}

// A bullet forgets its listeners after each use.
void BulletParticleEffect::OnActivated() {
    object->Find<Bullet>()->onBoxCollision.Add(this, &BulletParticleEffect::OnBoxCollision);
}
void BulletParticleEffect::OnDeactivated() {
    object->Find<Bullet>()->onBoxCollision.Remove(this, &BulletParticleEffect::OnBoxCollision);
}

void BulletParticleEffect::OnBoxCollision(Ref<Box> box) { box->UpdateParticles(particleEffect); }

}  // namespace Zandrel
