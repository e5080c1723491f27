#include "game/round/weapons/ScreenEdge.h"

#include "engine/Canvas.h"
#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(ScreenEdgeClamper);
COMPONENT(ScreenEdgeDetector);

void ScreenEdgeClamper::OnStarted() {
    UpdateScreenEdgePos({});
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &ScreenEdgeClamper::UpdateScreenEdgePos);
}

void ScreenEdgeClamper::UpdateScreenEdgePos(Ref<GameSceneSettings>) {
    screenEdgePos = {Camera::Main()->size * Camera::Main()->Aspect(), Camera::Main()->size};
}

void ScreenEdgeClamper::OnPhysicsStep() {
    auto back = [](float min, float max, float edge) {
        return max > edge ? edge - max : min < -edge ? -edge - min : 0;
    };
    Bounds bounds = ObjectColliderBounds();
    Vec2 way{back(bounds.min.x, bounds.max.x, screenEdgePos.x), back(bounds.min.y, bounds.max.y, screenEdgePos.y)};
    if (way == Vec2()) return;
    if (transformToClamp) transformToClamp->SetPosition(transformToClamp->Position() + way);
    OnHitScreenEdge.Raise();
}

Vec2 ScreenEdgeClamper::Reflect(Vec2 velocity) const {
    auto away = [](float min, float max, float edge, float speed) {
        return max >= edge ? -std::abs(speed) : min <= -edge ? std::abs(speed) : speed;
    };
    Bounds bounds = ObjectColliderBounds();
    return {away(bounds.min.x, bounds.max.x, screenEdgePos.x, velocity.x),
            away(bounds.min.y, bounds.max.y, screenEdgePos.y, velocity.y)};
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
