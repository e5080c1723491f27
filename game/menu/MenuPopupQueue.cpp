#include "game/menu/MenuPopupQueue.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"

namespace Zandrel {

COMPONENT(MenuPopupQueue);

void MenuPopupQueue::Add(PopupQueueItem item, const std::vector<std::string>& checkForTags) {
    for (const PopupQueueItem& waiting : *popupQueue) {
        if (std::find(checkForTags.begin(), checkForTags.end(), waiting.Tag) != checkForTags.end()) return;
    }
    popupQueue->push_back(std::move(item));
}

void MenuPopupQueue::RemoveByTag(const std::string& tag) {
    std::erase_if(*popupQueue, [&](const PopupQueueItem& item) { return item.Tag == tag; });
}

void MenuPopupQueue::OnCreated() {
    isMenuTabReallyActive = MenuScreenTabManager::InitialTab == Tab::Menu;
    MenuScreenTabManager::onTabOpened.Add(this, &MenuPopupQueue::OnTabOpened);
}

void MenuPopupQueue::OnFrame() {
    if (!isMenuTabReallyActive || popupQueue->empty() || DisplayManager::Instance()->IsPopupShowing()) return;
    PopupQueueItem item = std::move(popupQueue->front());
    popupQueue->pop_front();
    Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(item.Popup);
    if (popup && item.InitFunction) item.InitFunction(popup);
}

}  // namespace Zandrel
