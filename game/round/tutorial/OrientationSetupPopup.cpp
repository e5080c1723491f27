#include "game/round/tutorial/OrientationSetupPopup.h"

#include "game/round/tutorial/TutorialManager.h"

namespace Zandrel {

COMPONENT(OrientationSetupPopup);

void OrientationSetupPopup::Left() {
    if (!std::exchange(clickable, false)) return;
    Close();
    TutorialManager::Instance()->SetupCompleted(GameManager::Orientation::Left);
}

void OrientationSetupPopup::Right() {
    if (!std::exchange(clickable, false)) return;
    Close();
    TutorialManager::Instance()->SetupCompleted(GameManager::Orientation::Right);
}

}  // namespace Zandrel
