#include "game/foundation/popups/PopupSequence.h"

#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

Ref<UIPopup> PopupQueueItem::Open() const {
    if (IsStillWanted && !IsStillWanted()) return {};
    Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(Popup);
    if (popup && InitFunction) InitFunction(popup);
    return popup;
}

Routine PopupSequence::Show(Component&, std::vector<PopupQueueItem> items) {
    for (const PopupQueueItem& item : items) {
        int before = DisplayManager::Instance()->NumberOfPopupsShowing();
        Ref<UIPopup> popup = item.Open();
        // Closed or removed with all others, and with it what it has opened itself.
        co_await Until(
            [popup, before] { return !popup && DisplayManager::Instance()->NumberOfPopupsShowing() <= before; });
    }
}

}  // namespace Zandrel
