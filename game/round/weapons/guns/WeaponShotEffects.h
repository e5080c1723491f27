#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

/// Particles for every shot, such as empty cases.
class WeaponShotEffects : public Component {
protected:
    void OnCreated() override;
    void PlayEffects() { effect->PlayParticles(); }

private:
    Ref<ParticleEffect> effect;
    EDITOR_FIELDS(WeaponShotEffects, Component, effect)
};

/// The same for every bullet of a burst.
class UziShotEffects : public WeaponShotEffects {
protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(UziShotEffects, WeaponShotEffects)
};

/// A second flash that leaves a weapon behind.
class MuzzleFlashBack : public Component {
protected:
    void OnCreated() override;

private:
    void CreateMuzzleFlash();

    Ref<Object> muzzlePointBack;
    Ref<ParticleEffect> muzzleFlashBack;
    EDITOR_FIELDS(MuzzleFlashBack, Component, muzzlePointBack, muzzleFlashBack)
    Ref<ParticleEffect> activeFlashBack;
};

}  // namespace Zandrel
