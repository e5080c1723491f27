#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Rockets. Evolved, it sends several one after the other for each round, all the same way.
class Bazooka : public WeaponDefault, public IEvolvable {
protected:
    void FireShot() override {
        WeaponDefault::FireShot();
        for (int i = 1; i < (HasEvolved() ? evolvedShotsFired : baseShotsFired); i++) {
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
};
COMPONENT(Bazooka);

}  // namespace Zandrel
