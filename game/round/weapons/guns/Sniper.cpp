#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Evolved, its bullets go through everything.
class Sniper : public WeaponDefault, public IEvolvable {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet->SetPiercing(isEvolved);
        return bullet;
    }
    void Evolve() override { isEvolved = true; }
    void Revert() override { isEvolved = false; }
    void RemoveWeapon() override {
        Revert();
        WeaponDefault::RemoveWeapon();
    }

private:
    EDITOR_FIELDS(Sniper, WeaponDefault)
    bool isEvolved = false;
};
COMPONENT(Sniper);

}  // namespace Zandrel
