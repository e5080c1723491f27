#include "game/round/weapons/LowerCorner.h"

#include "engine/Canvas.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(LowerCorner);

namespace {
constexpr float kCameraSize = 5;  // at which a unit is one
constexpr Vec2 kMargin{0.28f, 0.47f};
}  // namespace

void LowerCorner::OnLateFrame() {
    float unit = Camera::Main()->size / kCameraSize;
    Vec2 corner{-Camera::Main()->size * Camera::Main()->Aspect(), -Camera::Main()->size};
    Vec2 place = corner + (kMargin + Vec2{width / 2, 0}) * unit;
    object->SetPosition(place * Vec2{GameManager::Side(), 1});
    float size = unit / std::abs(object->Parent()->Scale().x);  // a stronger weapon may have grown
    object->SetScale({size, size});
}

}  // namespace Zandrel
