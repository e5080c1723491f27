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
    /// Closes it. False if it has gone before, with the screen of who waited: then nobody wants to hear the outcome.
    static bool Finish(Ref<LoadingPopup> popup);

private:
    Ref<Label> label;
    EDITOR_FIELDS(LoadingPopup, UIPopup, label)
};

}  // namespace Zandrel
