#include "game/round/weapons/abilities/BulletAbilities.h"

#include "game/round/boxes/Box.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/BulletInterface.h"
#include "game/round/weapons/ChainLightningGun.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(SpecialBulletAbility);
COMPONENT(RicochetAbility);

void SpecialBulletAbility::OnActivate() {
    if (auto gun = weapon.As<WeaponDefault>()) gun->UseAlternativeBullet();
}
void SpecialBulletAbility::OnDeactivate() {
    if (auto gun = weapon.As<WeaponDefault>()) gun->UseNormalBullet();
}

void RicochetAbility::OnActivate() {
    RicochetEnabled->Add(this);
    SpecialBulletAbility::OnActivate();
}
void RicochetAbility::OnDeactivate() {
    RicochetEnabled->Remove(this);
    SpecialBulletAbility::OnDeactivate();
}

/// Bolts jump on from box to box.
class ChainLightningAbility : public SpecialBulletAbility {
protected:
    void OnActivate() override { Switch(true); }
    void OnDeactivate() override { Switch(false); }

private:
    void Switch(bool on) {
        Ref<ChainLightningGun> gun = weapon.As<ChainLightningGun>();
        if (!gun) return;
        gun->IsChainLightningActive = on;
        on ? SpecialBulletAbility::OnActivate() : SpecialBulletAbility::OnDeactivate();
    }
    EDITOR_FIELDS(ChainLightningAbility, SpecialBulletAbility)
};
COMPONENT(ChainLightningAbility);

/// Shots cost nothing.
class InfiniteAmmoAbility : public WeaponAbility {
protected:
    void OnActivate() override { weapon->GetAmmunition()->WantedInfinite.Add(this); }
    void OnDeactivate() override { weapon->GetAmmunition()->WantedInfinite.Remove(this); }

private:
    EDITOR_FIELDS(InfiniteAmmoAbility, WeaponAbility)
};
COMPONENT(InfiniteAmmoAbility);

/// The weapon fires as fast as it can while the player aims, and never runs dry.
class FullAutoAbility : public InfiniteAmmoAbility {
public:
    void OnFrameWhenActive() override {
        if (weapon->InputHandler()->IsAiming()) weapon->TryFireShot();
    }

private:
    EDITOR_FIELDS(FullAutoAbility, InfiniteAmmoAbility)
};
COMPONENT(FullAutoAbility);

/// Shots cost nothing and fly on through everything, armour too.
class UnlimitedPiercingAbility : public InfiniteAmmoAbility {
public:
    void Initialize() override {
        weaponDefault = weapon.As<WeaponDefault>();
        if (weapon->BulletInterface()) bulletInterface = weapon->BulletInterface()->Find<BulletInterface>();
    }

protected:
    void OnActivate() override {
        InfiniteAmmoAbility::OnActivate();
        Box::ForceDestroyArmoredBoxes->Add(this);
        weaponDefault->onBulletCreated.Add(this, &UnlimitedPiercingAbility::OnBulletCreated);
        if (bulletInterface) bulletInterface->SetVisible(false);
    }
    void OnDeactivate() override {
        InfiniteAmmoAbility::OnDeactivate();
        Box::ForceDestroyArmoredBoxes->Remove(this);
        weaponDefault->onBulletCreated.Remove(this, &UnlimitedPiercingAbility::OnBulletCreated);
        if (bulletInterface) bulletInterface->SetVisible(true);
    }

private:
    /// Until it is removed, also after the ability has ended; its pool makes it a plain one again.
    void OnBulletCreated(Ref<Bullet> bullet) { bullet->SetPiercing(true); }
    EDITOR_FIELDS(UnlimitedPiercingAbility, InfiniteAmmoAbility)

    Ref<WeaponDefault> weaponDefault;
    Ref<BulletInterface> bulletInterface;
};
COMPONENT(UnlimitedPiercingAbility);

}  // namespace Zandrel
