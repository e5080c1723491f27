#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// What it holds is what it throws, from where its picture is and spinning.
class ThrowableWeapon : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override;

protected:
    void OnStarted() override;
    void FireShot() override;

private:
    float torque = 0;
    EDITOR_FIELDS(ThrowableWeapon, WeaponDefault, torque)
};

}  // namespace Zandrel
