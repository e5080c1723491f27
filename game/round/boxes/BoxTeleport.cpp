#include "game/round/boxes/BoxTeleport.h"

#include "engine/Animator.h"
#include "game/collection/BoxTypes.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/GravityManager.h"
#include "game/round/Playground.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(BoxTeleport);

namespace {
constexpr float kTeleportVolume1 = 0.15f, kTeleportVolume2 = 0.38f, kHarmlessSeconds = 1;
}  // namespace

void BoxTeleport::ResetBox() {
    BoxWithIcon::ResetBox();
    timesTeleported = 0;
    amountToTeleport = GameManager::IsInSandbox() ? Playground::TeleportBoxCount.Get() : Random::Int(amountsToTeleport);
    boxCollision->ShowBulletImpactParticle = false;
}

void BoxTeleport::OnSpawned() {
    MakeNotRemoveLive();
    ExtensionMethods::CallAfterDelay(this, [this] { MakeRemoveLive(); }, kHarmlessSeconds);
}

void BoxTeleport::HandleProjectileCollision(float boxKillDelay) {
    if (!CanStilTeleport()) return Box::HandleProjectileCollision(boxKillDelay);
    timesTeleported++;
    Sounds()->PlayAudioClip(teleportSound1, kTeleportVolume1);
    Sounds()->PlayAudioClip(teleportSound2, kTeleportVolume2);
    ParticleManager::Instance()->InstantiateParticleEffect(teleportParticles, object->Position());
    boxCollision->ShowBulletImpactParticle = true;
    Teleport();
    boxCollision->ResetCollision();
    alreadyGrantedBullet = false;
    if (!CanStilTeleport()) HideAdditionalElements();
}

void BoxTeleport::Teleport() {
    Ref<Body> body = PhysicsBody();
    float speed = BoxSlowmotion::Velocity(object).y;
    bool down = object->Position().y >= (speed < 0 ? teleportDownWhenFallingUntil : teleportDownWhenRisingAt);
    float force = down ? yForceTeleportDown.GetValue(speed, reachMinAtDownVelocity, reachMaxAtDownVelocity)
                       : yForceTeleportUp.GetValue(speed, reachMinAtUpVelocity, reachMaxAtUpVelocity);
    if (speed < 0) {
        body->SetVelocity({});
        body->SetSpin(0);
    }
    object->SetPosition(object->Position() + Vec2{0, (down ? -1.0f : 1.0f) * Random::Float(teleportYOffset)});
    BoxSlowmotion::Push(object, {0, std::abs(GravityManagerBase::Instance()->Gravity()) * force});
}

/// The swirl stands still and fades once the next hit counts.
void BoxTeleport::ShowAdditionalElements() {
    BoxWithIcon::ShowAdditionalElements();
    object->Find<Animator>()->SetBool("spent", false);
}
void BoxTeleport::HideAdditionalElements() {
    BoxWithIcon::HideAdditionalElements();
    object->Find<Animator>()->SetBool("spent", true);
}

}  // namespace Zandrel
