#pragma once

#include <deque>

#include "game/foundation/popups/UIPopup.h"
#include "game/menu/Tab.h"

namespace Zandrel {

class DisplayManager;

/// One of several popups that open one after the other.
struct PopupQueueItem {
    Ref<UIPopup> Popup;
    std::function<void(Ref<UIPopup>)> InitFunction = {};  ///< fills it
    std::string Tag = {};                                 ///< by which it is found while it waits
    std::function<bool()> IsStillWanted = {};             ///< the reason for it may go while it waits
    /// Empty if it isn't wanted any more.
    Ref<UIPopup> Open() const;
};

/// Popups that wait for the player to come home: they open one after the other, only there, and only while no other one
/// is open.
class MenuPopupQueue : public Component {
public:
    /// Left out if one with one of these tags waits already.
    static void Add(PopupQueueItem item, const std::vector<std::string>& checkForTags);
    static void RemoveByTag(const std::string& tag);
    static void Clear() { popupQueue->clear(); }
    static int ItemsInQueue() { return static_cast<int>(popupQueue->size()); }

    /// Opens it where the player is. Over a round or playground that runs or is about to, or while the scene changes,
    /// he couldn't see it: then it waits at home, and the answer is empty.
    static Ref<UIPopup> ShowHere(PopupQueueItem item);
    /// The same for several, each once the last one has gone.
    static void ShowHere(std::vector<PopupQueueItem> items);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    static Routine ShowInTurn(DisplayManager& displays, std::vector<PopupQueueItem> items);
    void OnTabOpened(Tab tab) { isMenuTabReallyActive = tab == Tab::Menu; }
    EDITOR_FIELDS(MenuPopupQueue, Component)
    static inline PerRun<std::deque<PopupQueueItem>> popupQueue;
    bool isMenuTabReallyActive = false;
};

}  // namespace Zandrel
