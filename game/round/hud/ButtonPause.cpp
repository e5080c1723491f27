#include "game/round/hud/ButtonPause.h"

#include "engine/Input.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/widgets/AnchorPosTweener.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(ButtonPause);

void ButtonPause::OnCreated() {
    KeepUpToDate(this, &ButtonPause::UpdateIconColor);
    object->Find<AnchorPosTweener>()->Initialize();
}

void ButtonPause::UpdateIconColor() {
    bool ready = MultiplierLevelManager::IsReadyToLevelUp();
    icon->picture = ready ? goldPauseIcon : normalPauseIcon;
    uiShinyEffect->SetEnabled(ready);
}

void ButtonPause::StartPauseButtonAnimation() {
    activeAnimationRoutine.Stop();
    activeAnimationRoutine =
        ExtensionMethods::CallAfterDelay(this, [this] { object->Find<AnchorPosTweener>()->MoveIn(); }, initialDelay);
}

void ButtonPause::OnLateFrame() {
    if (Input::Pressed(Key::Escape)) ButtonClicked();
}

void ButtonPause::ButtonClicked() {
    if (GameManager::GameRunning || GameManager::GameFaulty) GameManager::Instance()->GamePauseWithPauseScreen();
}

}  // namespace Zandrel
