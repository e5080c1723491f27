#include "game/menu/sandbox/SandboxLoadoutDeepLinkPopup.h"

#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/sandbox/SandboxManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(SandboxLoadoutDeepLinkPopup);

void SandboxLoadoutDeepLinkPopup::OnCreated() {
    UIPopup::OnCreated();
    yesButton->onClick.Add(this, &SandboxLoadoutDeepLinkPopup::OnYesButtonClicked);
    noButton->onClick.Add(For(this, [this] { Close(); }));
}

void SandboxLoadoutDeepLinkPopup::Initialize(const SandboxLoadoutModel& shared) {
    loadout = shared;
    Write(loadoutNameText, loadout.ShownName());
    SandboxSlots::ShowWeapons(loadout, weaponSlotsImages);
}

void SandboxLoadoutDeepLinkPopup::OnYesButtonClicked() {
    SandboxManager::Instance()->LoadSettings(*loadout.sandboxSettingsModel);
    Close();
}

/// The link is broken, was made by another version, or came during a round: each says so in its own template.
class SandboxLoadoutParsingFailedPopup : public UIPopup {
    EDITOR_FIELDS(SandboxLoadoutParsingFailedPopup, UIPopup)
};
COMPONENT(SandboxLoadoutParsingFailedPopup);
class SandboxLoadoutVersionIncompatiblePopup : public UIPopup {
    EDITOR_FIELDS(SandboxLoadoutVersionIncompatiblePopup, UIPopup)
};
COMPONENT(SandboxLoadoutVersionIncompatiblePopup);
class DeepLinkSceneNotValidErrorPopup : public UIPopup {
    EDITOR_FIELDS(DeepLinkSceneNotValidErrorPopup, UIPopup)
};
COMPONENT(DeepLinkSceneNotValidErrorPopup);

}  // namespace Zandrel
