#pragma once

#include "game/round/Wanted.h"
#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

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

}  // namespace Zandrel
