#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// Shows that something takes a moment. Who opens it closes it.
class LoadingPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    /// An empty text hides the label.
    Ref<LoadingPopup> UpdateText(LocalizedString text);

private:
    Ref<Label> label;
    EDITOR_FIELDS(LoadingPopup, UIPopup, label)
};

}  // namespace Zandrel
