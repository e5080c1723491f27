#include "game/foundation/popups/LoadingPopup.h"

#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LoadingPopup);

Ref<LoadingPopup> LoadingPopup::UpdateText(LocalizedString text) {
    label->object->SetActive(static_cast<bool>(text));
    if (text) Write(label, text);
    return this;
}

}  // namespace Zandrel
