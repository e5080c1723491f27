#include "game/foundation/popups/PopupSequence.h"

#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

Routine PopupSequence::Show(Component&, std::vector<PopupQueueItem> items) {
    for (const PopupQueueItem& item : items) {
        Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(item.Popup);
        if (popup && item.InitFunction) item.InitFunction(popup);
        co_await Until([popup] { return !popup; });  // closed, or removed with all others
    }
}

}  // namespace Zandrel
