#pragma once

#include "game/weapons/Powerup.h"

namespace Zandrel {

/// The power-up of a weapon that a countdown box may have brought: that box has to stay in the air.
class PowerupMinigun : public Powerup {
public:
    void SetBoxCountdownMinigun() { isBoxCountdownMinigun = true; }

private:
    EDITOR_FIELDS(PowerupMinigun, Powerup)
    bool isBoxCountdownMinigun = false;
};

}  // namespace Zandrel
