#include "game/round/weapons/guns/WeaponLoopSounds.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

COMPONENT(WeaponLoopSounds);

void WeaponLoopSounds::OnCreated() {
    Ref<ContinuousWeapon> weapon = object->Find<ContinuousWeapon>();
    weapon->onStartRunning.Add(this, &WeaponLoopSounds::OnStartLoop);
    weapon->onStopRunning.Add(this, &WeaponLoopSounds::OnStopLoop);
    if (pickupSound) Sounds()->PlayAudioClip(pickupSound);
}

void WeaponLoopSounds::OnStartLoop() {
    Sounds()->PlayAudioClips(startSounds, volume);
    loop.Start(runningSoundLoop, volume);
}

void WeaponLoopSounds::OnStopLoop() {
    loop.Stop();
    if (Sounds()) Sounds()->PlayAudioClips(stopSounds);
}

}  // namespace Zandrel
