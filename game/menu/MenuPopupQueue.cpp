#include "game/menu/MenuPopupQueue.h"

#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/round/CountdownOverlay.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(MenuPopupQueue);

Ref<UIPopup> PopupQueueItem::Open() const {
    if (IsStillWanted && !IsStillWanted()) return {};
    Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(Popup);
    if (popup && InitFunction) InitFunction(popup);
    return popup;
}

// --- at home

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
    bool isFree = !SceneFadeManager::currentlyFading && !DisplayManager::Instance()->IsPopupShowing();
    if (!isMenuTabReallyActive || !isFree || popupQueue->empty()) return;
    PopupQueueItem item = std::move(popupQueue->front());
    popupQueue->pop_front();
    item.Open();
}

// --- where the player is

Ref<UIPopup> MenuPopupQueue::ShowHere(PopupQueueItem item) {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    bool isGameRunning =
        GameManager::Instance() && (!displays->IsPopupShowing() || displays->IsPopupOfTypeShowing<CountdownOverlay>());
    bool standsStill = item.Popup->CountsUp() && Clock::TimeScale() == 0;
    if (!isGameRunning && !standsStill && !SceneFadeManager::currentlyFading) return item.Open();
    Add(std::move(item), {});
    return {};
}

void MenuPopupQueue::ShowHere(std::vector<PopupQueueItem> items) {
    ShowInTurn(*DisplayManager::Instance(), std::move(items));
}

Routine MenuPopupQueue::ShowInTurn(DisplayManager& displays, std::vector<PopupQueueItem> items) {
    for (const PopupQueueItem& item : items) {
        if (Ref<UIPopup> popup = ShowHere(item)) co_await displays.UntilGone(popup);
    }
}

}  // namespace Zandrel
