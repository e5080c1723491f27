#include "game/sandbox/ui/WeaponSlotSandbox.h"

#include "game/foundation/DataManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/GenericPopups.h"
#include "game/sandbox/ui/SandboxAdOverlayPopup.h"

namespace Zandrel {

COMPONENT(WeaponSlotSandbox);

using Keys = DataManagerKeys;

void WeaponSlotSandbox::OnCreated() {
    isThirdSlotUnlocked = DataManager::LoadBool(Keys::SANDBOX_SLOT_3_UNLOCKED);
    isFourthSlotUnlocked = DataManager::LoadBool(Keys::SANDBOX_SLOT_4_UNLOCKED);
    OnSlot3Unlocked.Add(this, &WeaponSlotSandbox::UnlockThirdSlot);
    OnSlot4Unlocked.Add(this, &WeaponSlotSandbox::UnlockFourthSlot);
    object->Find<Button>()->onClick.Add(this, &WeaponSlotSandbox::OnClick);
    ShowLock();
}

void WeaponSlotSandbox::ShowLock() {
    lockedIcon->SetActive(IsLocked());
    weaponPreviewImage->object->SetActive(!IsLocked());
}

void WeaponSlotSandbox::OnClick() {
    if (IsLocked()) ShowUnlockPopup();
}

void WeaponSlotSandbox::ShowUnlockPopup() {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    if (slotIndex == 2) {
        displays->CreatePopup(sandboxUnlockSlot3Popup);
    } else if (isThirdSlotUnlocked) {
        displays->CreatePopup(sandboxUnlockSlot4Popup);
    } else {
        displays->CreateTextPopup(slot3NotYetUnlockedL, true);
    }
}

void WeaponSlotSandbox::UnlockThirdSlot() {
    isThirdSlotUnlocked = true;
    ShowLock();
}
void WeaponSlotSandbox::UnlockFourthSlot() {
    isFourthSlotUnlocked = true;
    ShowLock();
}

}  // namespace Zandrel
