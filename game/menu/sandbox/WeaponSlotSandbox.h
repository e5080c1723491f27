#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

class SandboxUnlockSlot3Popup;
class SandboxUnlockSlot4Popup;
class WeaponCustomization;

/// One of the four places for weapons in the playground's settings. The third and fourth have to be opened first.
class WeaponSlotSandbox : public Component {
protected:
    void OnCreated() override;

private:
    bool IsLocked() const;
    /// What stands there, and whether it is the one that the screens beside it change.
    void ShowSlot();
    void OnClick() { IsLocked() ? ShowUnlockPopup() : SelectWeaponSlot(); }
    void SelectWeaponSlot();
    void OnWeaponSlotChanged(int slot);
    void OnWeaponCustomizationSelected(Ref<WeaponCustomization>) { ShowSlot(); }
    void OnWeaponUnequipped(int) { ShowSlot(); }
    void ShowUnlockPopup();

    int slotIndex = 0;
    Ref<Image> weaponPreviewImage;
    Ref<Picture> selectedSprite, unselectedSprite;
    Ref<Object> lockedIcon;
    Ref<SandboxUnlockSlot3Popup> sandboxUnlockSlot3Popup;
    Ref<SandboxUnlockSlot4Popup> sandboxUnlockSlot4Popup;
    LocalizedString slot3NotYetUnlockedL;
    EDITOR_FIELDS(WeaponSlotSandbox, Component, slotIndex, weaponPreviewImage, selectedSprite, unselectedSprite,
                  lockedIcon, sandboxUnlockSlot3Popup, sandboxUnlockSlot4Popup, slot3NotYetUnlockedL)
};

}  // namespace Zandrel
