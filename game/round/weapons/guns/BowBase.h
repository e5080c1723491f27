#pragma once

#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

/// Lays on an arrow when the aim begins, and the next one soon after a shot while the player goes on aiming.
class BowBase : public Weapon {
public:
    bool CanShoot() const override { return Weapon::CanShoot() && activeArrow; }
    float GetBulletSpeed() const override { return force; }
    void ResetAimWithoutShot() override;
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void OnFrame() override;
    void StartAim() override;
    void FireShot() override;
    Ref<Object> ConnectionPoint() const { return connectionPoint; }

private:
    void PlaceArrow();
    void DropArrow();

    Ref<Object> connectionPoint;  // where the arrow sits on the string
    Ref<Bullet> arrow;
    EDITOR_FIELDS(BowBase, Weapon, connectionPoint, arrow)

    float force = 0;  // the impulse of an arrow
    Ref<Bullet> activeArrow;
    Routine startAimRoutine;
};

}  // namespace Zandrel
