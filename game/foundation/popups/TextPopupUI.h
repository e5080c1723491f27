#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// A few words that a tap closes.
class TextPopupUI : public UIPopup {
public:
    virtual Ref<TextPopupUI> Initialize(LocalizedString text, bool removeable) {
        return Initialize(text.Value(), removeable);
    }
    virtual Ref<TextPopupUI> Initialize(const std::string& text, bool removeable);
    Ref<TextPopupUI> SetErrorPanel();
    Ref<TextPopupUI> SetSuccessPanel();

private:
    void ShowSign(Ref<Picture> face, Ref<Object> sign);
    Ref<Button> screenButton;
    Ref<Label> textLabel;
    Ref<Image> panel;
    Ref<Picture> errorPanel, successPanel;
    Ref<Object> errorSign, successSign;
    Ref<Sound> successSound;
    EDITOR_FIELDS(TextPopupUI, UIPopup, screenButton, textLabel, panel, errorPanel, successPanel, errorSign,
                  successSign, successSound)
};

}  // namespace Zandrel
