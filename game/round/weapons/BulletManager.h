#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Ammunition;
class Weapon;

/// The round's way to the magazine of the active weapon.
class BulletManager : public Singleton<BulletManager> {
public:
    static inline StaticEvent<bool> onProjectileMissed;  ///< with whether that breaks the combo

    void AddBullet(int count);
    /// A projectile has gone. The last one of an empty magazine ends the round.
    void OnBulletRemoved();
    void OnProjectileMissed(bool resetCombo) { onProjectileMissed.Raise(resetCombo); }

protected:
    void OnCreated() override;

private:
    void OnWeaponCreated(Ref<Weapon> weapon);
    void ResetBullets();
    EDITOR_FIELDS(BulletManager, Singleton<BulletManager>)

    Ref<Ammunition> activeWeaponAmmo;
};

}  // namespace Zandrel
