#include "game/foundation/popups/TextPopupUI.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TextPopupUI);

Ref<TextPopupUI> TextPopupUI::Initialize(const std::string& text, bool removeable) {
    Write(textLabel, text);
    if (!removeable) screenButton->SetEnabled(false);
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetErrorPanel() {
    ShowSign(errorPanel, errorSign);
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetSuccessPanel() {
    Sounds()->PlayAudioClip(successSound);
    ShowSign(successPanel, successSign);
    textLabel->SetColour(kInk);
    return this;
}

void TextPopupUI::ShowSign(Ref<Picture> face, Ref<Object> sign) {
    constexpr float kWidth = 60;  // that the words leave to it
    panel->picture = face;
    sign->SetActive(true);
    textLabel->object->SetAnchoredPosition({kWidth / 2, 0});
}

// --- how others open it

Ref<TextPopupUI> DisplayManager::CreateTextPopup(const std::string& text, bool removeable) {
    return CreatePopup<TextPopupUI>(PopupsUI::Type::TextPopup)->Initialize(text, removeable);
}
void DisplayManager::ShowConnectionErrorPopup() { CreateTextPopup(connectionErrorL.Value(), true)->SetErrorPanel(); }

}  // namespace Zandrel
