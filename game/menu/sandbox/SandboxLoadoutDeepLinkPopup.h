#pragma once

#include "game/foundation/popups/UIPopup.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

/// Shows a loadout that somebody shared, and takes it over if the player wants it.
class SandboxLoadoutDeepLinkPopup : public UIPopup {
public:
    void Initialize(const SandboxLoadoutModel& shared);

protected:
    void OnCreated() override;

private:
    void OnYesButtonClicked();

    Ref<Label> loadoutNameText;
    std::vector<Ref<Image>> weaponSlotsImages;
    Ref<Button> yesButton, noButton;
    EDITOR_FIELDS(SandboxLoadoutDeepLinkPopup, UIPopup, loadoutNameText, weaponSlotsImages, yesButton, noButton)
    SandboxLoadoutModel loadout;
};

}  // namespace Zandrel
