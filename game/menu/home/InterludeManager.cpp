#include "game/menu/home/InterludeManager.h"

#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(InterludeManager);

void InterludeManager::ReturnToMenu() { SceneFadeManager::Instance()->FadeToScene(Scenes::Menu); }
void InterludeManager::OnReconnectClicked() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, false); }

}  // namespace Zandrel
