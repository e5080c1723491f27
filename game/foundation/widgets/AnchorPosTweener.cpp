#include "game/foundation/widgets/AnchorPosTweener.h"

#include "engine/Layout.h"

namespace Zandrel {

COMPONENT(AnchorPosTweener);
COMPONENT(AnchorPosTweenerPlayground);

void AnchorPosTweener::StartFrom(float x) {
    Layout::Update(*object);
    Vec2 place = object->AnchoredPosition();
    targetPosX = place.x;
    object->SetAnchoredPosition({x, place.y});
    initialized = true;
}

void AnchorPosTweener::Initialize() { StartFrom(animationStartPosX); }

void AnchorPosTweenerPlayground::Initialize() {
    FlipStartPosX();
    StartFrom(animationStartPosX);
}

void AnchorPosTweener::MoveTo(bool in, Callback<> completed) {
    if (!initialized) Initialize();
    activeTween.Kill();
    Vec2 place{in ? targetPosX : animationStartPosX, object->AnchoredPosition().y};
    activeTween = MoveAnchoredTo(object, place, animationDuration).InRealTime().Then(completed);
}

}  // namespace Zandrel
