#pragma once

#include "engine/Image.h"
#include "game/collection/WeaponCustomization.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

/// Which of the four places hold a weapon, for the screens that show it.
struct SandboxSlots {
    static int Current();
    /// The look in a place; empty if nothing stands there.
    static Ref<WeaponCustomization> SkinAt(int slot);
    static bool IsInCurrent(const WeaponData& weapon);
    /// The look of the weapon in the first place that holds it; empty if none does.
    static Ref<WeaponCustomization> SkinOf(const WeaponData& weapon);
    /// The pictures of those that a set-up holds, each at its place.
    static void ShowWeapons(const SandboxLoadoutModel& loadout, const std::vector<Ref<Image>>& places);
};

}  // namespace Zandrel
