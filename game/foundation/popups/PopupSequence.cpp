#include "game/foundation/popups/PopupSequence.h"

#include "engine/Scenes.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

Ref<UIPopup> PopupQueueItem::Open() const {
    if (IsStillWanted && !IsStillWanted()) return {};
    Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(Popup);
    if (popup && InitFunction) InitFunction(popup);
    return popup;
}

Routine PopupSequence::Show(Component&, std::vector<PopupQueueItem> items) {
    int scene = engine::Scenes::ActiveIndex();
    for (const PopupQueueItem& item : items) {
        int before = DisplayManager::Instance()->NumberOfPopupsShowing();
        Ref<UIPopup> popup = item.Open();
        // Closed or removed with all others, and with it what it has opened itself. Who has been led elsewhere
        // meanwhile sees the next one when he is back.
        co_await Until([popup, before, scene] {
            bool isHere = engine::Scenes::ActiveIndex() == scene && !SceneFadeManager::currentlyFading;
            return !popup && isHere && DisplayManager::Instance()->NumberOfPopupsShowing() <= before;
        });
    }
}

}  // namespace Zandrel
