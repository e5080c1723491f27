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
    bool hasLeft = false;
    for (const PopupQueueItem& item : items) {
        int below = DisplayManager::Instance()->NumberOfPopupsShowing();
        Ref<UIPopup> popup = item.Open();
        // Closed or removed with all others, and with it what it has opened itself. Who has been led elsewhere
        // meanwhile sees the next one at home.
        co_await Until([popup, below, &hasLeft] {
            hasLeft |= SceneFadeManager::currentlyFading;
            if (popup || SceneFadeManager::currentlyFading) return false;
            bool isHere = !hasLeft || engine::Scenes::ActiveIndex() == static_cast<int>(Scenes::Menu);
            return isHere && DisplayManager::Instance()->NumberOfPopupsShowing() <= (hasLeft ? 0 : below);
        });
    }
}

}  // namespace Zandrel
