#pragma once

#include "game/foundation/popups/UIPopup.h"
#include "morvique/Localizers.h"

namespace Zandrel {

/// A question with yes and no.
class ConfirmPopup : public UIPopup {
public:
    void Initialize(Callback<bool> answered, LocalizedString message);
    void OnYesButtonClick() { Answer(true); }
    void OnNoButtonClick() { Answer(false); }

private:
    void Answer(bool yes);

    Ref<UITextLocalizer> messageTextLocalizer;
    EDITOR_FIELDS(ConfirmPopup, UIPopup, messageTextLocalizer)
    OPERATIONS(OnYesButtonClick, OnNoButtonClick)
    Callback<bool> callback;
};

}  // namespace Zandrel
