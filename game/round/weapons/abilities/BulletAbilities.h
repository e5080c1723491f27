#pragma once

#include "game/round/Wanted.h"
#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

class Bullet;
class BulletInterface;
class WeaponDefault;

/// The weapon fires its other kind of projectile.
class SpecialBulletAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(SpecialBulletAbility, WeaponAbility)
};

/// Projectiles come back from the edges of the picture. Beams ask here.
class RicochetAbility : public SpecialBulletAbility {
public:
    static inline PerRun<Wanted<>> RicochetEnabled;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(RicochetAbility, SpecialBulletAbility)
};

/// Bolts jump on from box to box.
class ChainLightningAbility : public SpecialBulletAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(ChainLightningAbility, SpecialBulletAbility)
};

/// Shots cost nothing.
class InfiniteAmmoAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(InfiniteAmmoAbility, WeaponAbility)
};

/// Shots cost nothing and fly on through everything, armour too.
class UnlimitedPiercingAbility : public InfiniteAmmoAbility {
public:
    void Initialize() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void OnBulletCreated(Ref<Bullet> bullet);
    EDITOR_FIELDS(UnlimitedPiercingAbility, InfiniteAmmoAbility)

    Ref<WeaponDefault> weaponDefault;
    Ref<BulletInterface> bulletInterface;
};

}  // namespace Zandrel
