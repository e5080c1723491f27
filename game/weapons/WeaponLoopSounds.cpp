#include "game/weapons/WeaponLoopSounds.h"

#include "game/foundation/AudioManager.h"
#include "game/weapons/ContinuousWeapon.h"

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
    loopHandle = Sounds()->LoopAudioClip(runningSoundLoop, volume);
}

void WeaponLoopSounds::OnStopLoop() {
    Sounds()->PlayAudioClips(stopSounds);
    loopHandle = Sounds()->RemoveAndInvalidate(loopHandle);
}

void WeaponLoopSounds::OnDisposed() {
    if (Sounds()) Sounds()->TryRemove(loopHandle);
}

}  // namespace Zandrel
