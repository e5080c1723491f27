#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Rockets. Evolved, it sends several one after the other for each round, all the same way.
class Bazooka : public WeaponDefault, public IEvolvable {
public:
    void Evolve() override { currentShotsFired = evolvedShotsFired; }
    void Revert() override { currentShotsFired = baseShotsFired; }

protected:
    void OnCreated() override {
        WeaponDefault::OnCreated();
        Revert();
    }
    void FireShot() override {
        WeaponDefault::FireShot();
        for (int i = 1; i < currentShotsFired; i++) {
            auto fireNext = [this] {
                CreateBullet();
                PlayOrCreateMuzzleFlash();
            };
            ExtensionMethods::CallAfterDelay(this, fireNext, fireDelay * static_cast<float>(i));
        }
    }

private:
    int baseShotsFired = 1, evolvedShotsFired = 1;
    float fireDelay = 0;
    EDITOR_FIELDS(Bazooka, WeaponDefault, baseShotsFired, evolvedShotsFired, fireDelay)

    int currentShotsFired = 1;
};
COMPONENT(Bazooka);

}  // namespace Zandrel
