#include "game/menu/sandbox/SandboxSlots.h"

#include "game/collection/WeaponData.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

int SandboxSlots::Current() { return SandboxWeaponManager::Instance()->CurrentSelectedSlotIndex(); }

Ref<WeaponCustomization> SandboxSlots::SkinAt(int slot) {
    const auto& slots = SandboxWeaponManager::Instance()->WeaponCustomizations;
    return slot >= 0 && slot < static_cast<int>(slots.size()) ? slots[static_cast<size_t>(slot)]
                                                              : Ref<WeaponCustomization>();
}

bool SandboxSlots::IsInCurrent(const WeaponData& weapon) {
    Ref<WeaponCustomization> skin = SkinAt(Current());
    return skin && skin->GetWeaponData()->Id() == weapon.Id();
}

Ref<WeaponCustomization> SandboxSlots::SkinOf(const WeaponData& weapon) {
    for (Ref<WeaponCustomization> skin : SandboxWeaponManager::Instance()->WeaponCustomizations) {
        if (skin && skin->GetWeaponData()->Id() == weapon.Id()) return skin;
    }
    return {};
}

void SandboxSlots::ShowWeapons(const SandboxLoadoutModel& loadout, const std::vector<Ref<Image>>& places) {
    for (size_t i = 0; i < places.size(); i++) {
        Ref<WeaponCustomization> skin;
        if (loadout.sandboxSettingsModel) skin = SandboxWeaponManager::FindSkin(*loadout.sandboxSettingsModel, i);
        places[i]->object->SetActive(static_cast<bool>(skin));
        if (skin) places[i]->picture = skin->PreviewImage();
    }
}

}  // namespace Zandrel
