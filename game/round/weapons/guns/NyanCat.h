#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

/// A rainbow that never ends while the round goes on; the player only turns it. Evolved, it is broad.
class NyanCat : public RayWeapon {
public:
    void Evolve() override;
    void Revert() override;
    void RegisterAllInputs() override { RegisterRotation(); }
    void DeregisterAllInputs() override { DeregisterRotation(); }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void ShowRunning(bool on) override;
    void ShootRaycast() override;
    float ShakeMagnitude() const override { return 0.01f; }

private:
    void ShowBeam();

    Ref<ParticleEffect> rainbowTrail, rainbowLaser, rainbowMuzzleFlash;
    float originalBeamLength = 0, sandboxBeamLength = 0;
    float beamWidth = 1;  // when it is evolved
    EDITOR_FIELDS(NyanCat, RayWeapon, rainbowTrail, rainbowLaser, rainbowMuzzleFlash, originalBeamLength,
                  sandboxBeamLength, beamWidth)

    Routine startLaserRoutine;
};

}  // namespace Zandrel
