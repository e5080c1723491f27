#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Evolved, its bullets go through everything.
class Sniper : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet->SetPiercing(HasEvolved());
        return bullet;
    }

private:
    EDITOR_FIELDS(Sniper, WeaponDefault)
};
COMPONENT(Sniper);

}  // namespace Zandrel
