#include "game/round/tutorial/OrientationSetupPopup.h"

#include "game/round/tutorial/TutorialManager.h"

namespace Zandrel {

COMPONENT(OrientationSetupPopup);

void OrientationSetupPopup::Choose(GameManager::Orientation side) {
    if (!std::exchange(clickable, false)) return;
    Close();
    TutorialManager::Instance()->SetupCompleted(side);
}

}  // namespace Zandrel
