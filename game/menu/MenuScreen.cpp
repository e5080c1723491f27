#include "game/menu/MenuScreen.h"

#include "game/menu/MenuScreenTabManager.h"

namespace Zandrel {

COMPONENT(MenuScreen);
COMPONENT(MenuScreenCloseButton);

void MenuScreen::OnMenuScreenEnabled() {
    mainCanvasGraphicRaycaster->SetInput(true);
    OnMenuEnabled.Raise();
}

void MenuScreen::OnMenuScreenDisabled() {
    mainCanvasGraphicRaycaster->SetInput(false);
    OnMenuDisabled.Raise();
}

void MenuScreenCloseButton::CloseButtonClick() { MenuScreenTabManager::Instance()->OpenPreviouslyActiveTab(); }

}  // namespace Zandrel
