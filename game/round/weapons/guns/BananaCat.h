#pragma once

#include "game/round/weapons/HeldSound.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Cries as long as it aims or it rains; not to be heard in a pause.
class BananaCat : public WeaponDefault {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<Sound> cryingSound;
    EDITOR_FIELDS(BananaCat, WeaponDefault, cryingSound)

    HeldSound crying;
    bool isBulletRainActive = false;  // of any weapon
};

}  // namespace Zandrel
