#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/guns/OIIACatRotationAnimation.h"

namespace Zandrel {

/// A music box: its dancer turns as long as the player aims, also between shots.
class OIIAGun : public WeaponDefault {
public:
    void ResetAimWithoutShot() override {
        WeaponDefault::ResetAimWithoutShot();
        catAnim->StopSpinning();
    }
    void RemoveWeapon() override {
        WeaponDefault::RemoveWeapon();
        catAnim->StopSpinning();
    }

protected:
    void StartAim() override {
        WeaponDefault::StartAim();
        catAnim->StartSpinning(OIIACatRotationAnimation::Mode::Normal, true);
    }

private:
    Ref<OIIACatRotationAnimation> catAnim;
    EDITOR_FIELDS(OIIAGun, WeaponDefault, catAnim)
};
COMPONENT(OIIAGun);

}  // namespace Zandrel
