#include "game/menu/MenuPopupQueue.h"

#include "game/foundation/SceneFadeManager.h"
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
    // Who is leaving would hardly see it.
    if (!isMenuTabReallyActive || SceneFadeManager::currentlyFading || DisplayManager::Instance()->IsPopupShowing())
        return;
    if (popupQueue->empty()) return;
    PopupQueueItem item = std::move(popupQueue->front());
    popupQueue->pop_front();
    item.Open();
}

}  // namespace Zandrel
