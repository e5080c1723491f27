#pragma once

#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// An even fan of bullets for each round. Evolved, it is wider and closer.
class SprayRifle : public WeaponDefault, public IEvolvable {
public:
    int BulletsAmount() const { return currentBulletsAmount; }
    /// Of the bullet with this number; the aim lines ask, too.
    Vec2 CalculateShotDirection(int index) const;
    void Evolve() override { UseFan(evolvedBulletsAmount, evolvedAngleOffset); }
    void Revert() override { UseFan(bulletsAmount, angleOffset); }

protected:
    void OnCreated() override;
    void WillShoot() override;
    void FireShot() override;

private:
    void UseFan(int bullets, float degrees);

    int bulletsAmount = 0, evolvedBulletsAmount = 0;
    float angleOffset = 0, evolvedAngleOffset = 0;  // degrees between two bullets
    EDITOR_FIELDS(SprayRifle, WeaponDefault, bulletsAmount, angleOffset, evolvedBulletsAmount, evolvedAngleOffset)

    int currentBulletsAmount = 0;
    float currentAngleOffset = 0;
};

/// One line for each of its bullets.
class SprayRifleTrajectory : public MultiTrajectory {
public:
    Vec2 CalculateShotDirection(int index) const override;

protected:
    int LineCount() const override;

private:
    EDITOR_FIELDS(SprayRifleTrajectory, MultiTrajectory)
};

}  // namespace Zandrel
