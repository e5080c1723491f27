#pragma once

#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// One of several popups that open one after the other.
struct PopupQueueItem {
    Ref<UIPopup> Popup;
    std::function<void(Ref<UIPopup>)> InitFunction;  ///< fills it
    std::string Tag;
    std::function<bool()> IsStillWanted = {};  ///< the reason for it may go while it waits
    /// Empty if it isn't wanted any more.
    Ref<UIPopup> Open() const;
};

/// Opens popups one after the other; each one has to be gone first.
struct PopupSequence {
    static Routine Show(Component& caller, std::vector<PopupQueueItem> items);
};

}  // namespace Zandrel
