#include "game/foundation/popups/PopupsUI.h"

namespace Zandrel {

COMPONENT(PopupsUI);

Ref<UIPopup> PopupsUI::GetPopupUI(Type type) {
    for (const PopupUIData& each : Instance()->popups) {
        if (each.type == type) return each.template_;
    }
    return {};
}

}  // namespace Zandrel
