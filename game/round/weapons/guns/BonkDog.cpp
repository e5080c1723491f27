#include "game/round/weapons/ClonePearlBullet.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Its pearls leave a small hammer on the box that they hit.
class BonkDog : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet.As<ClonePearlBullet>()->SetCloneTemplate(miniBonker, miniBonkerOffset, true);
        return bullet;
    }

private:
    Ref<Object> miniBonker;
    Vec2 miniBonkerOffset;
    EDITOR_FIELDS(BonkDog, WeaponDefault, miniBonker, miniBonkerOffset)
};
COMPONENT(BonkDog);

}  // namespace Zandrel
