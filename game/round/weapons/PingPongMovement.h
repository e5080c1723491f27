#pragma once

#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

/// Lets something fly about that comes back from the edges of the picture, so many times.
class PingPongMovement {
public:
    PingPongMovement() = default;
    PingPongMovement(Ref<Body> rb2d, Ref<ScreenEdgeClamper> edgeDetector, float abilityForce, int maxAbilityBounces)
        : rb2d(rb2d), edgeDetector(edgeDetector), abilityForce(abilityForce), maxAbilityBounces(maxAbilityBounces) {}

    void StartBounce(Vec2 direction);
    /// When it has come to an edge. False after the last time.
    bool BounceFromWall();
    void StopBounce();

private:
    void Launch(Vec2 direction);

    Ref<Body> rb2d;
    Ref<ScreenEdgeClamper> edgeDetector;
    float abilityForce = 0;
    int maxAbilityBounces = 0, currentAbilityBounces = 0;
};

}  // namespace Zandrel
