#include "game/round/weapons/guns/SecretPistol1.h"

#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

COMPONENT(SecretPistol1);

void SecretPistol1::PlayOrCreateMuzzleFlash() {
    if (!activeMuzzleFlash) {
        activeMuzzleFlash = Instantiate(MuzzleFlashToUse(), muzzleFlashParent);
        activeMuzzleFlash->object->SetPosition(MuzzlePoint()->Position());
    }
    activeMuzzleFlash->RestartParticles();
}

}  // namespace Zandrel
