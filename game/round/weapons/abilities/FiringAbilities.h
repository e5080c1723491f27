#pragma once

#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

class Box;

/// The weapon fires as fast as it can while the player aims, and never runs dry.
class FullAutoAbility : public WeaponAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(FullAutoAbility, WeaponAbility)
};

/// Three shots for one.
class BurstAbility : public WeaponAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void InputHandler_OnFire();
    EDITOR_FIELDS(BurstAbility, WeaponAbility)

    // An unfinished burst goes on when the ability runs again.
    int shotsToFire = 0;
    double timeNextShot = 0;
};

/// The weapon aims and fires by itself, at one box in the air after the other, the newest first.
class AutoAimAbility : public WeaponAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void BoxSpawnManager_onWaveInitialized();
    void BulletManager_onProjectileMissed(bool resetCombo);
    bool ShootAtBox(Ref<Box> box);
    Vec2 CalculateAimOffset(Ref<Box> box) const;
    EDITOR_FIELDS(AutoAimAbility, WeaponAbility)

    double timeLastShot = 0;
    float destroyBoxesDelay = 0;
    int shootAtBoxIndex = 0;
};

}  // namespace Zandrel
