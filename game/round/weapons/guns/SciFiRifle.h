#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

/// A straight ray while the player aims. Evolved, it is a fan of them.
class SciFiRifle : public RayWeapon {
public:
    void Evolve() override;
    void Revert() override;

protected:
    void OnCreated() override;
    void ShowRunning(bool on) override;
    void ShootRaycast() override;

private:
    std::vector<float> SideAngles() const;
    Ref<ParticleEffect> AddFlash(float angle);

    Ref<ParticleEffect> laser, muzzleFlashTemplate;
    Ref<Object> muzzlePoint;
    Ref<Particles> laserShadow;
    float originalLaserLength = 0, sandboxLaserLength = 0;
    float originalShadowLifetime = 0.385f, sandboxShadowLifetime = 0;
    int evolvedLaserCount = 1;
    float evolvedAngleOffset = 0;  // degrees between two rays
    EDITOR_FIELDS(SciFiRifle, RayWeapon, laser, muzzleFlashTemplate, muzzlePoint, laserShadow, originalLaserLength,
                  sandboxLaserLength, originalShadowLifetime, sandboxShadowLifetime, evolvedLaserCount,
                  evolvedAngleOffset)

    float laserLength = 0;
    std::vector<Ref<ParticleEffect>> effects;       // of the ray in the middle
    std::vector<Ref<ParticleEffect>> extraEffects;  // of the others
};

}  // namespace Zandrel
