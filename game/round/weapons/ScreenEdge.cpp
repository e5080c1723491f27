#include "game/round/weapons/ScreenEdge.h"

#include "engine/Canvas.h"
#include "game/round/CameraZoom.h"

namespace Zandrel {

COMPONENT(ScreenEdgeClamper);
COMPONENT(ScreenEdgeDetector);

namespace {
constexpr float kTouching = 0.01f;
}  // namespace

Vec2 ScreenEdgeClamper::ScreenEdgePos() const { return CameraZoom::Instance()->Corner(); }

void ScreenEdgeClamper::OnPhysicsStep() {
    auto back = [](float min, float max, float edge) {
        return max > edge ? edge - max : min < -edge ? -edge - min : 0;
    };
    Bounds bounds = ObjectColliderBounds();
    Vec2 edge = ScreenEdgePos();
    Vec2 way{back(bounds.min.x, bounds.max.x, edge.x), back(bounds.min.y, bounds.max.y, edge.y)};
    if (way == Vec2()) return;
    if (transformToClamp) transformToClamp->SetPosition(transformToClamp->Position() + way);
    OnHitScreenEdge.Raise();
}

Vec2 ScreenEdgeClamper::Reflect(Vec2 velocity) const {
    auto away = [](float min, float max, float edge, float speed) {
        if (max >= edge - kTouching) return -std::abs(speed);
        return min <= kTouching - edge ? std::abs(speed) : speed;
    };
    Bounds bounds = ObjectColliderBounds();
    Vec2 edge = ScreenEdgePos();
    return {away(bounds.min.x, bounds.max.x, edge.x, velocity.x), away(bounds.min.y, bounds.max.y, edge.y, velocity.y)};
}

void ScreenEdgeDetector::OnFrame() {
    if (wasNearEdge) return;
    Vec2 place = Camera::Main()->WorldToViewport(object->Position());
    auto isNear = [this](float share) { return share < margin || share > 1 - margin; };
    if (!isNear(place.x) && !isNear(place.y)) return;
    wasNearEdge = true;
    OnNearEdge.Raise();
}

}  // namespace Zandrel
