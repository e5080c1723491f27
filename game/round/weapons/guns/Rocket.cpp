#include "game/round/weapons/guns/Rocket.h"

#include "engine/Physics.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(BulletTrailAndParticle);
COMPONENT(Rocket);

void BulletTrailAndParticle::OnActivated() {
    if (particleEffects) particleEffects->RestartParticles();
}

void Rocket::OnCreated() {
    BulletTrailAndParticle::OnCreated();
    currentRadius = radius;
}

void Rocket::ResetBullet() {
    BulletTrailAndParticle::ResetBullet();
    currentRadius = radius;
}

void Rocket::BoxCollision(Ref<Box> box) {
    float reach = currentRadius;  // the hit may end this shot
    box->UpdateParticles(radiusExplosion, reach);
    BulletTrailAndParticle::BoxCollision(box);
    RemoveBoxesNear(box, reach);
    Sounds()->PlayAudioClip(explosionSound);
}

/// The one that was hit ends as always.
void Rocket::RemoveBoxesNear(Ref<Box> hit, float reach) {
    for (Ref<Collider> each : Physics::InCircle(hit->object->Position(), reach, layerMask)) {
        Ref<Box> box = each ? each->object->Find<Box>() : Ref<Box>();
        if (!box || box == hit) continue;
        box->SetDestroyReason(BoxDestroyReason::ProjectileCollision);
        BoxSpawnManager::Instance()->RemoveBox(box);
    }
}

}  // namespace Zandrel
