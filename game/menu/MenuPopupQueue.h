#pragma once

#include <deque>

#include "game/foundation/popups/PopupSequence.h"
#include "game/menu/Tab.h"

namespace Zandrel {

/// Popups that wait for the player to come home: they open one after the other, only there, and only while no other one
/// is open.
class MenuPopupQueue : public Component {
public:
    /// Left out if one with one of these tags waits already.
    static void Add(PopupQueueItem item, const std::vector<std::string>& checkForTags);
    static void RemoveByTag(const std::string& tag);
    static void Clear() { popupQueue->clear(); }
    static int ItemsInQueue() { return static_cast<int>(popupQueue->size()); }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnTabOpened(Tab tab) { isMenuTabReallyActive = tab == Tab::Menu; }
    EDITOR_FIELDS(MenuPopupQueue, Component)
    static inline PerRun<std::deque<PopupQueueItem>> popupQueue;
    bool isMenuTabReallyActive = false;
};

}  // namespace Zandrel
