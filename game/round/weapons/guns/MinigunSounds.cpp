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
    Continue(runningHandle, runningSoundLoop);
    Continue(shootingHandle, shootingSoundLoop);
}

void MinigunSounds::Continue(AudioPlaybackHandle& loop, Ref<Sound> sound) {
    if (sound && !Sounds()->TryPlay(loop)) loop = Sounds()->LoopAudioClip(sound, volume);
}

void MinigunSounds::OnStopRunning() {
    if (!Sounds()) return;
    startupHandle = Sounds()->RemoveAndInvalidate(startupHandle);
    if (!minigun->Shooting()) return;
    if (stopSound) Sounds()->PlayAudioClip(stopSound, volume);
    Sounds()->TryPause(runningHandle);
    Sounds()->TryPause(shootingHandle);
}

void MinigunSounds::OnDisposed() {
    if (!Sounds()) return;
    for (const AudioPlaybackHandle& each : {startupHandle, runningHandle, shootingHandle}) Sounds()->TryRemove(each);
}

}  // namespace Zandrel
