#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

class OIIACatRotationAnimation;

/// A music box: its dancer turns as long as the player aims, also between shots.
class OIIAGun : public WeaponDefault {
public:
    void ResetAimWithoutShot() override;
    void RemoveWeapon() override;

protected:
    void StartAim() override;

private:
    Ref<OIIACatRotationAnimation> catAnim;
    EDITOR_FIELDS(OIIAGun, WeaponDefault, catAnim)
};

}  // namespace Zandrel
