#pragma once

#include "engine/Collider.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Keeps something that flies about inside the picture, and tells each time when it comes to the edge.
class ScreenEdgeClamper : public Component {
public:
    Event<> OnHitScreenEdge;
    Ref<Collider> BoundsCollider() const { return boundsCollider; }
    /// The velocity with which it leaves the edges at which it is.
    Vec2 Reflect(Vec2 velocity) const;

protected:
    void OnPhysicsStep() override;

private:
    Vec2 ScreenEdgePos() const;  // the upper right corner; the picture's middle is (0, 0)
    Bounds ObjectColliderBounds() const { return boundsCollider->WorldBounds(); }

    Ref<Collider> boundsCollider;
    Ref<Object> transformToClamp;
    EDITOR_FIELDS(ScreenEdgeClamper, Component, boundsCollider, transformToClamp)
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
