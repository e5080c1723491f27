#include "game/round/boxes/BoxCollisionForwarder.h"

#include "engine/Particles.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/boxes/BoxBurn.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

COMPONENT(BoxCollisionForwarder);
COMPONENT(BoxCountdownCollisionForwarder);

void BoxCollisionForwarder::OnCreated() {
    box = object->Find<Box>();
    ownCollider = object->Find<Collider>();
}

void BoxCollisionForwarder::DisableCollision() {
    collidedWithProjectile = true;
    ownCollider->SetEnabled(false);
}

void BoxCollisionForwarder::ResetCollision() {
    collidedWithProjectile = false;
    ownCollider->SetEnabled(true);
}

bool BoxCollisionForwarder::CanCollide(const Collider& other) const {
    return !collidedWithProjectile && other.object->Tag() == "Bullet";
}
bool BoxCountdownCollisionForwarder::CanCollide(const Collider& other) const { return other.object->Tag() == "Bullet"; }

void BoxCollisionForwarder::OnOverlapBegan(Collider& other) { HandleCollision(other); }
void BoxCollisionForwarder::OnCollided(Collider& other) { HandleCollision(other); }

void BoxCollisionForwarder::HandleCollision(Collider& other) {
    if (!CanCollide(other)) return;
    Vec2 place = ownCollider->ClosestPoint(other.WorldBounds().Centre());
    DisableCollision();
    Ref<IBullet> bullet = other.object->FindInParents<IBullet>();
    if (!bullet) return;
    if (ShowBulletImpactParticle && ParticleManager::Instance()) {
        ParticleManager::Instance()->InstantiateParticleEffect(bullet->ImpactEffect(), place);
    }
    box->OnProjectileCollided(bullet);
}

void BoxCollisionForwarder::OnParticleContact(Particles& particles) {
    if (collidedWithProjectile || particles.object->Tag() != "Flame") return;
    if (Ref<BoxBurn> burn = object->Find<BoxBurn>()) burn->StartBurn();
    collidedWithProjectile = true;
}

}  // namespace Zandrel
