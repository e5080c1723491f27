#include "game/round/boxes/BoxSlime.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/GravityManager.h"
#include "game/round/Playground.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(BoxSlime);
COMPONENT(BoxTeleport);

namespace {
constexpr float kSplitVolume = 0.48f, kSplitDelay = 0.15f;
constexpr float kChildDamping = 5, kLaterDamping = 1, kDampedSeconds = 0.6f;
constexpr float kTeleportVolume1 = 0.15f, kTeleportVolume2 = 0.38f, kHarmlessSeconds = 1;
}  // namespace

// --- slime

void BoxSlime::ResetBox() {
    Box::ResetBox();
    canStilSplit = true;
}

void BoxSlime::HandleProjectileCollision(float boxKillDelay) {
    Box::HandleProjectileCollision(boxKillDelay);
    if (!std::exchange(canStilSplit, false)) return;
    Sounds()->PlayAudioClip(splitSound, kSplitVolume);
    int count = GameManager::IsInSandbox() ? Playground::MiniSlimeCount.Get() : Random::Int(splitBoxCount);
    // The air may be empty until the children come.
    BoxSpawnManager::Instance()->PreventNextWave = true;
    ExtensionMethods::CallAfterDelay(
        GameManager::Instance().Get(),
        [parent = Ref<BoxSlime>(this), origin = object->Position(), count] {
            for (int i = 1; i <= count && parent; i++) SpawnMiniSlimeBox(*parent, origin, count, i);
            BoxSpawnManager::Instance()->PreventNextWave = false;
            BoxSpawnManager::Instance()->ContinueIfNothingFlies();
        },
        kSplitDelay);
}

void BoxSlime::SpawnMiniSlimeBox(const BoxSlime& parent, Vec2 origin, int spawnAmount, int splitNumber) {
    Vec2 direction{spawnAmount == 1 ? 0 : splitNumber == 1 ? -0.5f : 0.5f, 1};
    direction = direction.Normalized();
    Vec2 velocity = direction * Vec2{Random::Float(parent.childBoxXVelocity), Random::Float(parent.childBoxYVelocity)};
    Ref<BoxSlime> child = BoxSpawnManager::Instance()
                              ->SpawnBox(parent.Type(), origin, velocity, parent.splitBoxScaleFactor)
                              .As<BoxSlime>();
    if (!child) return;
    child->SetArmorMode(BoxArmorMode::PreventArmor);
    child->canStilSplit = false;
    Ref<Body> body = child->PhysicsBody();
    body->SetDamping(kChildDamping);
    ExtensionMethods::CallAfterDelay(child.Get(), [body] { body->SetDamping(kLaterDamping); }, kDampedSeconds);
    float gravity = GravityManagerBase::Instance()->Gravity();
    body->SetGravityScale(std::abs(0.8f / gravity + 0.005f * gravity));
}

// --- teleport

int BoxTeleport::ChooseAmountToTeleport() const {
    return GameManager::IsInSandbox() ? Playground::TeleportBoxCount.Get() : Random::Int(amountsToTeleport);
}

void BoxTeleport::OnCreated() {
    Box::OnCreated();
    amountToTeleport = ChooseAmountToTeleport();
}

void BoxTeleport::ResetBox() {
    Box::ResetBox();
    timesTeleported = 0;
    amountToTeleport = ChooseAmountToTeleport();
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
    float speed = GetVelocity().y;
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

void BoxTeleport::SetIconActive(bool active) {
    iconSpriteRenderer->object->SetActive(active);
    iconShadowSpriteRenderer->object->SetActive(active);
}

int BoxTeleport::SetSortingOrder(int sortingOrder) {
    int last = Box::SetSortingOrder(sortingOrder);
    iconShadowSpriteRenderer->object->SetOrder(last + 1);
    iconSpriteRenderer->object->SetOrder(last + 2);
    return last + 2;
}

}  // namespace Zandrel
