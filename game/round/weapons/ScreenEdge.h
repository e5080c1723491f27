#pragma once

#include "engine/Collider.h"
#include "game/Zandrel.h"

namespace Zandrel {

class GameSceneSettings;

/// Keeps something that flies about inside the picture, and tells each time when it comes to the edge.
class ScreenEdgeClamper : public Component {
public:
    Event<> OnHitScreenEdge;
    Vec2 ScreenEdgePos() const { return screenEdgePos; }  ///< the upper right corner; the picture's middle is (0, 0)
    Ref<Collider> BoundsCollider() const { return boundsCollider; }
    Bounds ObjectColliderBounds() const { return boundsCollider->WorldBounds(); }
    /// The velocity with which it leaves the edges at which it is.
    Vec2 Reflect(Vec2 velocity) const;

protected:
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void UpdateScreenEdgePos(Ref<GameSceneSettings>);

    Ref<Collider> boundsCollider;
    Ref<Object> transformToClamp;
    EDITOR_FIELDS(ScreenEdgeClamper, Component, boundsCollider, transformToClamp)

    Vec2 screenEdgePos;
};

/// Tells once when its object comes near the edge of the picture.
class ScreenEdgeDetector : public Component {
public:
    Event<> OnNearEdge;
    void ResetState() { wasNearEdge = false; }
    void SetMargin(float shareOfPicture) { margin = shareOfPicture; }

protected:
    void OnFrame() override;

private:
    float margin = 0.1f;
    EDITOR_FIELDS(ScreenEdgeDetector, Component, margin)

    bool wasNearEdge = false;
};

}  // namespace Zandrel
