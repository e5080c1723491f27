#include "game/menu/sandbox/WeaponSlotSandbox.h"

#include "game/collection/TierData.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/sandbox/SandboxAdOverlayPopup.h"
#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/sandbox/SandboxManager.h"

namespace Zandrel {

COMPONENT(WeaponSlotSandbox);

using Keys = DataManagerKeys;

void WeaponSlotSandbox::OnCreated() {
    KeepUpToDate(this, &WeaponSlotSandbox::ShowSlot);
    object->Find<Button>()->onClick.Add(this, &WeaponSlotSandbox::OnClick);
    SandboxManager::OnWeaponSlotChanged.Add(this, &WeaponSlotSandbox::OnWeaponSlotChanged);
    SandboxManager::OnNewWeaponCustomizationSelected.Add(this, &WeaponSlotSandbox::OnWeaponCustomizationSelected);
    SandboxManager::OnWeaponUnequipped.Add(this, &WeaponSlotSandbox::OnWeaponUnequipped);
    if (!IsLocked() && !SandboxSlots::SkinAt(slotIndex))
        CLogger::LogWarning("No weapon customization found for slot index " + std::to_string(slotIndex));
}

bool WeaponSlotSandbox::IsLocked() const {
    return (slotIndex == 2 && !DataManager::LoadBool(Keys::SANDBOX_SLOT_3_UNLOCKED)) ||
           (slotIndex == 3 && !DataManager::LoadBool(Keys::SANDBOX_SLOT_4_UNLOCKED));
}

void WeaponSlotSandbox::ShowSlot() {
    Ref<WeaponCustomization> skin = SandboxSlots::SkinAt(slotIndex);
    bool isFilled = skin && !IsLocked();
    lockedIcon->SetActive(IsLocked());
    weaponPreviewImage->object->SetActive(isFilled);
    if (skin) weaponPreviewImage->picture = skin->PreviewImage();
    object->Find<Image>()->picture = SandboxSlots::Current() == slotIndex ? selectedSprite
                                     : isFilled ? skin->GetWeaponData()->Tier()->PreviewImageContainer()
                                                : unselectedSprite;
}

void WeaponSlotSandbox::SelectWeaponSlot() { SandboxManager::NotifyWeaponSlotChanged(slotIndex); }

/// The rest of the screen follows the weapon in the place.
void WeaponSlotSandbox::OnWeaponSlotChanged(int slot) {
    ShowSlot();
    Ref<WeaponCustomization> skin = SandboxSlots::SkinAt(slotIndex);
    if (slot == slotIndex && skin) SandboxManager::NotifyWeaponCustomizationSelected(skin);
}

void WeaponSlotSandbox::ShowUnlockPopup() {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    if (slotIndex == 2) {
        displays->CreatePopup(sandboxUnlockSlot3Popup);
    } else if (DataManager::LoadBool(Keys::SANDBOX_SLOT_3_UNLOCKED)) {
        displays->CreatePopup(sandboxUnlockSlot4Popup);
    } else {
        displays->CreateTextPopup(slot3NotYetUnlockedL, true);
    }
}

}  // namespace Zandrel
