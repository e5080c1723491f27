#include "game/foundation/popups/ConfirmPopup.h"

namespace Zandrel {

COMPONENT(ConfirmPopup);

void ConfirmPopup::Initialize(Callback<bool> answered, LocalizedString message) {
    callback = std::move(answered);
    messageTextLocalizer->SetLocalizedString(message);
}
/// The first answer counts.
void ConfirmPopup::Answer(bool yes) {
    if (object->IsBeingDestroyed()) return;
    Close();
    callback(yes);
}

}  // namespace Zandrel
