#include "game/hud/ButtonPause.h"

#include "engine/Input.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/widgets/AnchorPosTweener.h"

namespace Zandrel {

COMPONENT(ButtonPause);

void ButtonPause::OnCreated() {
    uiShinyEffect->SetEnabled(false);
    icon->picture = normalPauseIcon;
    object->Find<AnchorPosTweener>()->Initialize();
}

void ButtonPause::StartPauseButtonAnimation() {
    activeAnimationRoutine.Stop();
    activeAnimationRoutine = ExtensionMethods::CallAfterDelay(this, [this] { object->Find<AnchorPosTweener>()->MoveIn(); }, initialDelay);
}

void ButtonPause::OnFrame() {
    if (Input::Pressed(Key::Escape)) ButtonClicked();
}

void ButtonPause::ButtonClicked() {
    if (GameManager::GameRunning || GameManager::GameFaulty) GameManager::Instance()->GamePauseWithPauseScreen();
}

}  // namespace Zandrel
