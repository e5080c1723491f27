#include "game/foundation/popups/PopupSequence.h"

#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

Routine PopupSequence::Show(Component&, std::vector<PopupQueueItem> items) {
    for (const PopupQueueItem& item : items) {
        int before = DisplayManager::Instance()->NumberOfPopupsShowing();
        Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(item.Popup);
        if (popup && item.InitFunction) item.InitFunction(popup);
        // Closed or removed with all others, and with it what it has opened itself.
        co_await Until(
            [popup, before] { return !popup && DisplayManager::Instance()->NumberOfPopupsShowing() <= before; });
    }
}

}  // namespace Zandrel
