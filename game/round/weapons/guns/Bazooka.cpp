#include "game/round/weapons/guns/Bazooka.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

COMPONENT(Bazooka);

void Bazooka::OnCreated() {
    WeaponDefault::OnCreated();
    Revert();
}

void Bazooka::FireShot() {
    WeaponDefault::FireShot();
    for (int i = 1; i < currentShotsFired; i++) {
        auto fireNext = [this] {
            CreateBullet();
            PlayOrCreateMuzzleFlash();
        };
        ExtensionMethods::CallAfterDelay(this, fireNext, fireDelay * static_cast<float>(i));
    }
}

}  // namespace Zandrel
