#pragma once

#include "game/round/Wanted.h"

namespace Zandrel {

class WeaponStats;

/// The magazine of a weapon. When the last projectile has gone and nothing came back, the round is over.
class Ammunition : public Component {
public:
    Event<> onBulletCountChanged;

    int BulletAmmo() const { return bulletAmmo; }
    int MaxBulletAmmo() const { return maxBulletAmmo; }
    bool HasAmmo() const { return IsInfinite() || bulletAmmo > 0; }

    /// Full, by the weapon's level unless the weapon has a size of its own; without either it never runs out.
    void Fill(const WeaponStats& stats);
    void AddBullet(int count);  ///< never more than fit in
    void RemoveBullet();
    void SetBulletLimit(int limit);
    void SetInfiniteAmmo() { infiniteAmmo = true; }
    Wanted<> WantedInfinite;  ///< for a while: shots cost nothing

    /// A projectile of this weapon, or a shot that is none, is out of play.
    void OnBulletRemoved();

private:
    bool IsInfinite() const { return infiniteAmmo || WantedInfinite; }

    int maxBulletAmmo = 0;  // 0: as the weapon's level says
    EDITOR_FIELDS(Ammunition, Component, maxBulletAmmo)
    SHOWN(bulletAmmo)

    int bulletAmmo = 0;
    bool infiniteAmmo = false;
};

}  // namespace Zandrel
