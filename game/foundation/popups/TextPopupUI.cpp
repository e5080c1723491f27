#include "game/foundation/popups/TextPopupUI.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TextPopupUI);

Ref<TextPopupUI> TextPopupUI::Initialize(const std::string& text, bool removeable) {
    LanguageTextFixer::SetTextLanguageAware(textLabel, text);
    if (!removeable) screenButton->SetEnabled(false);
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetErrorPanel() {
    panel->picture = errorPanel;
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetSuccessPanel() {
    Sounds()->PlayAudioClip(successSound);
    panel->picture = successPanel;
    return this;
}

// --- how others open it

Ref<TextPopupUI> DisplayManager::CreateTextPopup(const std::string& text, bool removeable) {
    return CreatePopup<TextPopupUI>(PopupsUI::Type::TextPopup)->Initialize(text, removeable);
}
void DisplayManager::ShowConnectionErrorPopup() { CreateTextPopup(connectionErrorL.Value(), true)->SetErrorPanel(); }

}  // namespace Zandrel
