#pragma once

#include "game/round/weapons/Powerup.h"

namespace Zandrel {

/// The power-up of a weapon that a countdown box may have brought: that box has to stay in the air, and the weapon
/// keeps its form until it goes.
class PowerupMinigun : public Powerup {
public:
    void SetBoxCountdownMinigun() {
        isFromBoxCountdown = true;
        DestroyAllBoxesOnInitialite = false;
    }
    bool IsFromBoxCountdown() const { return isFromBoxCountdown; }

private:
    EDITOR_FIELDS(PowerupMinigun, Powerup)
    bool isFromBoxCountdown = false;
};

}  // namespace Zandrel
