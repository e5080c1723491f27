#include "game/weapons/SecretPistol1.h"

#include "game/round/ParticleEffect.h"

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
