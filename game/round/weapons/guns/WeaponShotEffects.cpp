#include "game/round/weapons/guns/WeaponShotEffects.h"

#include "game/round/weapons/guns/Uzi.h"

namespace Zandrel {

COMPONENT(WeaponShotEffects);
COMPONENT(UziShotEffects);
COMPONENT(MuzzleFlashBack);

void WeaponShotEffects::OnCreated() { object->Find<Weapon>()->onShotFired.Add(this, &WeaponShotEffects::PlayEffects); }

void UziShotEffects::OnCreated() {
    WeaponShotEffects::OnCreated();
    object->Find<Uzi>()->onBurstShotFired.Add(this, &UziShotEffects::PlayEffects);
}

void MuzzleFlashBack::OnCreated() {
    object->Find<Weapon>()->onShotFired.Add(this, &MuzzleFlashBack::CreateMuzzleFlash);
}

void MuzzleFlashBack::CreateMuzzleFlash() {
    if (!activeFlashBack) {
        activeFlashBack = Instantiate(muzzleFlashBack, muzzlePointBack);
        activeFlashBack->object->SetLocalAngle(180);
    }
    activeFlashBack->RestartParticles();
}

}  // namespace Zandrel
