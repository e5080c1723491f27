#pragma once

#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

class GameSceneSettings;
class ParticleEffect;

/// A pilot flame, and a long one while the player aims: its particles set boxes on fire. Evolved, it is broad and lasts
/// longer.
class Flamethrower : public ContinuousWeapon {
public:
    float GetBulletSpeed() const override { return 100; }
    void Evolve() override;
    void Revert() override;

protected:
    void OnCreated() override;
    void ShowRunning(bool on) override;

private:
    void OnNewGameSceneSettings(Ref<GameSceneSettings> settings);
    void SetForm(float width, float powerupSeconds);

    Ref<ParticleEffect> ignitionFlame, flame;
    float evolvedConeWidth = 1;
    float addPowerupDuration = 0;
    EDITOR_FIELDS(Flamethrower, ContinuousWeapon, ignitionFlame, flame, evolvedConeWidth, addPowerupDuration)

    float originalPowerupDuration = 0;
    float coneWidth = 1;
};

}  // namespace Zandrel
