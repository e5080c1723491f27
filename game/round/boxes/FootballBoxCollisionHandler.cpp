#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/boxes/BoxSlime.h"
#include "game/round/boxes/BoxSlowmotion.h"
#include "game/round/boxes/BoxTeleport.h"
#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

/// A skin that is kicked like a ball: it flies off the way of the shot and bursts at the edge of the picture.
class FootballBoxCollisionHandler : public Component, public ISpecialBoxCollisionHandler {
public:
    bool ShouldHandleProjectileCollision(Ref<Box> box) override;
    void HandleProjectileCollision(Ref<Box> box, Ref<IBullet> bullet) override;
    bool HandleDelayedProjectileCollision(Ref<Box> box) override;
    void ResetState() override;

private:
    void Kick(Vec2 direction);
    void OnNearEdge();
    EDITOR_FIELDS(FootballBoxCollisionHandler, Component)

    Ref<ScreenEdgeDetector> screenEdgeDetector;
    std::optional<Vec2> pendingKick;
};
COMPONENT(FootballBoxCollisionHandler);

namespace {
constexpr float kMargin = 0.05f, kForceMultiplier = 90;
}  // namespace

bool FootballBoxCollisionHandler::ShouldHandleProjectileCollision(Ref<Box> box) {
    Ref<BoxTeleport> teleport = box.As<BoxTeleport>();
    Ref<BoxSlime> slime = box.As<BoxSlime>();
    return !box->IsArmored() && !(teleport && teleport->CanStilTeleport()) && !(slime && slime->CanStilSplit());
}

void FootballBoxCollisionHandler::HandleProjectileCollision(Ref<Box> box, Ref<IBullet> bullet) {
    Vec2 direction = bullet->Transform()->Right();
    if (bullet->UseOwnBoxDestroyHandler(box)) {
        pendingKick = direction;
    } else {
        Kick(direction);
    }
}

bool FootballBoxCollisionHandler::HandleDelayedProjectileCollision(Ref<Box>) {
    std::optional<Vec2> kick = std::exchange(pendingKick, {});
    if (kick) Kick(*kick);
    return kick.has_value();
}

void FootballBoxCollisionHandler::Kick(Vec2 direction) {
    if (!screenEdgeDetector) {
        screenEdgeDetector = object->Add<ScreenEdgeDetector>();
        screenEdgeDetector->SetMargin(kMargin);
        screenEdgeDetector->OnNearEdge.Add(this, &FootballBoxCollisionHandler::OnNearEdge);
    }
    screenEdgeDetector->ResetState();
    BoxSlowmotion::Push(object, direction * kForceMultiplier);
}

void FootballBoxCollisionHandler::OnNearEdge() { object->Find<Box>()->DelayedHandleProjectileCollision(0); }

void FootballBoxCollisionHandler::ResetState() {
    pendingKick.reset();
    if (screenEdgeDetector) Destroy(screenEdgeDetector);
    screenEdgeDetector = {};
}

}  // namespace Zandrel
