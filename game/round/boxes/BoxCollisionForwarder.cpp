#include "game/round/boxes/BoxCollisionForwarder.h"

#include "engine/Particles.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/boxes/BoxBurn.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

COMPONENT(BoxCollisionForwarder);
COMPONENT(BoxCountdownCollisionForwarder);

namespace {
constexpr const char* kTriggerWarning =
    " is using a trigger collider, may lead to bullets passing through boxes on fast bullet travel speeds (allowed "
    "for: 'Puncher, Hedgehog' because buggy without and 'OIIA Powerup or bazooka' and any other weapons that have "
    "piercing shots where the bullet can destroy more than one box and minigun because else the countdown box gets "
    "pushed around)";
}  // namespace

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
void BoxCountdownCollisionForwarder::OnOverlapBegan(Collider& other) { HandleCollision(other); }

void BoxCollisionForwarder::OnOverlapBegan(Collider& other) {
    CLogger::LogWarning(other.object->Name() + kTriggerWarning);
    HandleCollision(other);
}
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
