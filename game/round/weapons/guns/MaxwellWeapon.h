#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Its pearls leave dancers behind, until one shot more than the player allows has carried one.
class MaxwellWeapon : public WeaponDefault {
public:
    static constexpr int defaultMaxBallerinas = 40;
    static inline PerRun<int> maxBallerinasCount = defaultMaxBallerinas;

    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet() override;
    void RemoveWeapon() override;

private:
    Ref<Object> ballerinaClone;
    Vec2 ballerinaCloneOffset;
    EDITOR_FIELDS(MaxwellWeapon, WeaponDefault, ballerinaClone, ballerinaCloneOffset)

    int dancersSent = 0;  // shots that carried one
    std::vector<Ref<Object>> dancers;
};

}  // namespace Zandrel
