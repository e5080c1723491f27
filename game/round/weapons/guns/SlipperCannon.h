#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

class SlipperSlapper;

/// Its slippers stay on the box that they hit, and slap it.
class SlipperCannon : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override;

private:
    Ref<SlipperSlapper> slipperSlapperTemplate;
    Vec2 slipperSlapperOffset;
    EDITOR_FIELDS(SlipperCannon, WeaponDefault, slipperSlapperTemplate, slipperSlapperOffset)
};

}  // namespace Zandrel
