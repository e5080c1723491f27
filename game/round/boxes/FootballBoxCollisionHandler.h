#pragma once

#include "game/round/boxes/BoxCollisionForwarder.h"

namespace Zandrel {

class ScreenEdgeDetector;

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

}  // namespace Zandrel
