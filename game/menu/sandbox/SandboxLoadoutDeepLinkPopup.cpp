#include "game/menu/sandbox/SandboxLoadoutDeepLinkPopup.h"

#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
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
    for (size_t i = 0; i < weaponSlotsImages.size(); i++) {
        Ref<WeaponCustomization> skin = SandboxWeaponManager::FindSkin(*loadout.sandboxSettingsModel, i);
        weaponSlotsImages[i]->object->SetActive(static_cast<bool>(skin));
        if (skin) weaponSlotsImages[i]->picture = skin->PreviewImage();
    }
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
