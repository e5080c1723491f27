#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/guns/MiniBonker.h"

namespace Zandrel {

/// Its slippers stay on the box that they hit, and slap it.
class SlipperCannon : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet.As<ClonePearlBullet>()->SetCloneTemplate(slipperSlapperTemplate->object, slipperSlapperOffset, true);
        return bullet;
    }

private:
    Ref<SlipperSlapper> slipperSlapperTemplate;
    Vec2 slipperSlapperOffset;
    EDITOR_FIELDS(SlipperCannon, WeaponDefault, slipperSlapperTemplate, slipperSlapperOffset)
};
COMPONENT(SlipperCannon);

}  // namespace Zandrel
