#include "game/round/weapons/Thrown.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/MomentSounds.h"
#include "game/round/boxes/BoxGameOver.h"

namespace Zandrel {

COMPONENT(Thrown);
COMPONENT(AbilityEffect);
COMPONENT(ThrownPiece);
COMPONENT(MiniBubble);
COMPONENT(SplitShotProjectile);

namespace {
constexpr float kFlightSeconds = 2, kRemovalDelay = 0.05f;
}  // namespace

void Thrown::OnActivated() {
    hasHit = false;
    if (!ReturnsByItself()) return;
    ExtensionMethods::CallAfterDelay(this, [this] { ReturnToPool(); }, kFlightSeconds);
}

void Thrown::OnOverlapBegan(Collider& other) {
    Ref<Box> box = other.object->Find<Box>();
    if (hasHit || !box) return;
    MomentSounds::Play(*object, &MomentSounds::hits);
    if (!Hit(box)) return;
    hasHit = true;
    ReturnToPool();
}

void Thrown::ReturnToPool() {
    object->SetActive(false);
    if (std::function<void()> giveBack = std::exchange(returnToPoolAction, {})) giveBack();
}

// --- what it does to a box

bool AbilityEffect::Hit(Ref<Box> box) {
    bool staysWhole = box.As<BoxGameOver>() || box->IsArmored();
    if (!box.As<BoxGameOver>()) box->OnProjectileCollided(this);
    box->SetDestroyReason(BoxDestroyReason::AbilityEffectCollision);
    if (staysWhole) BoxSpawnManager::Instance()->RemoveBox(box);
    return destroyOnFirstHit;
}

/// The piece is gone before the box is, so somebody else has to wait.
bool ThrownPiece::Hit(Ref<Box> box) {
    box->SetDestroyReason(BoxDestroyReason::AbilityEffectCollision);
    auto remove = [box] {
        if (box && box->IsActiveAndEnabled()) BoxSpawnManager::Instance()->RemoveBox(box);
    };
    ExtensionMethods::CallAfterDelay(GameManager::Instance().Get(), remove, kRemovalDelay);
    return true;
}

// --- their pool

Ref<Thrown> ThrownPool::Throw(Vec2 position, Vec2 velocity) {
    Ref<Thrown> thrown = pool.Get(position, velocity.Angle());
    thrown->object->Find<Body>()->SetVelocity(velocity);
    thrown->object->Find<Body>()->SetSpin(0);
    return thrown;
}

void ThrownPool::ThrowRing(Vec2 centre, int count, float speed) {
    for (int i = 0; i < count; i++) {
        Throw(centre, Vec2::FromAngle(360 * static_cast<float>(i) / static_cast<float>(count)) * speed);
    }
}

}  // namespace Zandrel
