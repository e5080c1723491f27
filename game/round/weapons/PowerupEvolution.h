#pragma once

#include "game/Zandrel.h"
#include "game/round/weapons/IPowerupLives.h"

namespace Zandrel {

class WeaponData;

/// Gives a temporary weapon its stronger form and some spare lives, once the player owns it. Not in challenges, nor
/// where weapons change all the time.
class PowerupEvolution : public Component, public IPowerupLives {
public:
    int EvolvedPowerupLives() const override;
    /// With three lives it survives two mistakes.
    bool TryConsumePowerupLife() override;

protected:
    void OnActivated() override;
    void OnStarted() override;

private:
    void CheckAndApplyEvolution();
    bool IsAbilityAvailable() const;

    Ref<WeaponData> weaponData;
    int evolvedPowerupLives = 0;
    EDITOR_FIELDS(PowerupEvolution, Component, weaponData, evolvedPowerupLives)

    int remainingPowerupLives = 0;
};

}  // namespace Zandrel
