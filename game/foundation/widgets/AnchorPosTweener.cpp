#include "game/foundation/widgets/AnchorPosTweener.h"

#include "engine/Layout.h"

namespace Zandrel {

COMPONENT(AnchorPosTweener);
COMPONENT(AnchorPosTweenerPlayground);

void AnchorPosTweener::StartFrom(float x) {
    Layout::UpdateAll();
    targetPos = object->AnchoredPosition();
    object->SetAnchoredPosition({x, targetPos.y + animationRise});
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
    Vec2 place = in ? targetPos : Vec2{animationStartPosX, targetPos.y + animationRise};
    activeTween = MoveAnchoredTo(object, place, animationDuration).InRealTime().Then(completed);
}

}  // namespace Zandrel
