#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A pistol in disguise. Its flash hangs on a part of its own, so that hat and glasses don't turn with it.
class SecretPistol1 : public WeaponDefault {
protected:
    void PlayOrCreateMuzzleFlash() override {
        if (!activeMuzzleFlash) {
            activeMuzzleFlash = Instantiate(MuzzleFlashToUse(), muzzleFlashParent);
            activeMuzzleFlash->object->SetPosition(MuzzlePoint()->Position());
        }
        activeMuzzleFlash->RestartParticles();
    }

private:
    Ref<Object> muzzleFlashParent;
    EDITOR_FIELDS(SecretPistol1, WeaponDefault, muzzleFlashParent)
};
COMPONENT(SecretPistol1);

}  // namespace Zandrel
