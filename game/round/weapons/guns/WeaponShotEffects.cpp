#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/guns/Uzi.h"

namespace Zandrel {

/// Particles for every shot, such as empty cases.
class WeaponShotEffects : public Component {
protected:
    void OnCreated() override { object->Find<Weapon>()->onShotFired.Add(this, &WeaponShotEffects::PlayEffects); }
    void PlayEffects() { effect->PlayParticles(); }

private:
    Ref<ParticleEffect> effect;
    EDITOR_FIELDS(WeaponShotEffects, Component, effect)
};
COMPONENT(WeaponShotEffects);

/// The same for every bullet of a burst.
class UziShotEffects : public WeaponShotEffects {
protected:
    void OnCreated() override {
        WeaponShotEffects::OnCreated();
        object->Find<Uzi>()->onBurstShotFired.Add(this, &UziShotEffects::PlayEffects);
    }

private:
    EDITOR_FIELDS(UziShotEffects, WeaponShotEffects)
};
COMPONENT(UziShotEffects);

/// A second flash that leaves a weapon behind.
class MuzzleFlashBack : public Component {
protected:
    void OnCreated() override { object->Find<Weapon>()->onShotFired.Add(this, &MuzzleFlashBack::CreateMuzzleFlash); }

private:
    void CreateMuzzleFlash() {
        if (!activeFlashBack) {
            activeFlashBack = Instantiate(muzzleFlashBack, muzzlePointBack);
            activeFlashBack->object->SetLocalAngle(180);
        }
        activeFlashBack->RestartParticles();
    }

    Ref<Object> muzzlePointBack;
    Ref<ParticleEffect> muzzleFlashBack;
    EDITOR_FIELDS(MuzzleFlashBack, Component, muzzlePointBack, muzzleFlashBack)
    Ref<ParticleEffect> activeFlashBack;
};
COMPONENT(MuzzleFlashBack);

}  // namespace Zandrel
