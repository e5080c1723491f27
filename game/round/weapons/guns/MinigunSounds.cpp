#include "game/round/weapons/guns/MinigunSounds.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/guns/Minigun.h"

namespace Zandrel {

COMPONENT(MinigunSounds);

void MinigunSounds::OnCreated() {
    minigun = object->Find<Minigun>();
    minigun->onStartRunning.Add(this, &MinigunSounds::OnStartRunning);
    minigun->onShooting.Add(this, &MinigunSounds::OnShooting);
    minigun->onStopRunning.Add(this, &MinigunSounds::OnStopRunning);
    if (pickupSound) Sounds()->PlayAudioClip(pickupSound);
}

void MinigunSounds::OnStartRunning() { startupHandle = Sounds()->PlayAudioClip(startupSound, volume); }

void MinigunSounds::OnShooting() {
    running.Start(runningSoundLoop, volume);
    shooting.Start(shootingSoundLoop, volume);
}

void MinigunSounds::OnStopRunning() {
    running.Stop();
    shooting.Stop();
    if (!Sounds()) return;
    startupHandle = Sounds()->RemoveAndInvalidate(startupHandle);
    if (minigun->Shooting() && stopSound) Sounds()->PlayAudioClip(stopSound, volume);
}

void MinigunSounds::OnDisposed() {
    if (Sounds()) Sounds()->TryRemove(startupHandle);
}

}  // namespace Zandrel
