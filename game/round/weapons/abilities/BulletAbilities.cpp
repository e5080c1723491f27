#include "game/round/weapons/abilities/BulletAbilities.h"

#include "game/round/boxes/Box.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/BulletInterface.h"
#include "game/round/weapons/ChainLightningGun.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

COMPONENT(SpecialBulletAbility);
COMPONENT(RicochetAbility);
COMPONENT(ChainLightningAbility);
COMPONENT(InfiniteAmmoAbility);
COMPONENT(UnlimitedPiercingAbility);

void SpecialBulletAbility::OnActivate() {
    if (auto special = weapon.As<ISpecialBulletWeapon>()) special->UseAlternativeBullet();
}
void SpecialBulletAbility::OnDeactivate() {
    if (auto special = weapon.As<ISpecialBulletWeapon>()) special->UseNormalBullet();
}

void RicochetAbility::OnActivate() {
    RicochetEnabled->Add(this);
    SpecialBulletAbility::OnActivate();
}
void RicochetAbility::OnDeactivate() {
    RicochetEnabled->Remove(this);
    SpecialBulletAbility::OnDeactivate();
}

void ChainLightningAbility::OnActivate() {
    Ref<ChainLightningGun> gun = weapon.As<ChainLightningGun>();
    if (!gun) return;
    gun->IsChainLightningActive = true;
    SpecialBulletAbility::OnActivate();
}
void ChainLightningAbility::OnDeactivate() {
    Ref<ChainLightningGun> gun = weapon.As<ChainLightningGun>();
    if (!gun) return;
    gun->IsChainLightningActive = false;
    SpecialBulletAbility::OnDeactivate();
}

void InfiniteAmmoAbility::OnActivate() { weapon->GetAmmunition()->WantedInfinite.Add(this); }
void InfiniteAmmoAbility::OnDeactivate() { weapon->GetAmmunition()->WantedInfinite.Remove(this); }

// --- piercing

void UnlimitedPiercingAbility::Initialize() {
    weaponDefault = weapon.As<WeaponDefault>();
    if (weapon->BulletInterface()) bulletInterface = weapon->BulletInterface()->Find<BulletInterface>();
}

void UnlimitedPiercingAbility::OnActivate() {
    InfiniteAmmoAbility::OnActivate();
    Box::ForceDestroyArmoredBoxes->Add(this);
    weaponDefault->onBulletCreated.Add(this, &UnlimitedPiercingAbility::OnBulletCreated);
    if (bulletInterface) bulletInterface->SetVisible(false);
}

void UnlimitedPiercingAbility::OnDeactivate() {
    InfiniteAmmoAbility::OnDeactivate();
    Box::ForceDestroyArmoredBoxes->Remove(this);
    weaponDefault->onBulletCreated.Remove(this, &UnlimitedPiercingAbility::OnBulletCreated);
    if (bulletInterface) bulletInterface->SetVisible(true);
}

/// Until it is removed, also after the ability has ended; its pool makes it a plain one again.
void UnlimitedPiercingAbility::OnBulletCreated(Ref<Bullet> bullet) { bullet->SetPiercing(true); }

}  // namespace Zandrel
