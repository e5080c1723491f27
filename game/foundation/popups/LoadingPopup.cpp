#include "game/foundation/popups/LoadingPopup.h"

#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LoadingPopup);

Ref<LoadingPopup> LoadingPopup::UpdateText(LocalizedString text) {
    label->object->SetActive(static_cast<bool>(text));
    if (text) Write(label, text);
    return this;
}

bool LoadingPopup::Finish(Ref<LoadingPopup> popup) {
    if (!popup || popup->object->IsBeingDestroyed()) return false;
    popup->Close();
    return true;
}

}  // namespace Zandrel
