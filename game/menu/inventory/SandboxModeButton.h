#pragma once

#include "game/collection/WeaponData.h"

namespace Zandrel {

/// Takes the weapon that is on show to the playground, whether the player owns it or not.
class SandboxModeButton : public Component {
public:
    void SetWeapon(Ref<WeaponData> weapon) { _assignedWeaponData = weapon; }
    void SandboxModeButtonClicked();

private:
    EDITOR_FIELDS(SandboxModeButton, Component)
    OPERATIONS(SandboxModeButtonClicked)
    Ref<WeaponData> _assignedWeaponData;
};

}  // namespace Zandrel
