#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/HeldSound.h"
#include "game/round/weapons/guns/Minigun.h"

namespace Zandrel {

/// A minigun whirls up, roars while it fires, and whirls down.
class MinigunSounds : public Component {
protected:
    void OnCreated() override {
        minigun = object->Find<Minigun>();
        minigun->onStartRunning.Add(this, &MinigunSounds::OnStartRunning);
        minigun->onShooting.Add(this, &MinigunSounds::OnShooting);
        minigun->onStopRunning.Add(this, &MinigunSounds::OnStopRunning);
        if (pickupSound) Sounds()->PlayAudioClip(pickupSound);
    }
    void OnDisposed() override {
        if (Sounds()) Sounds()->TryRemove(startupHandle);
    }

private:
    void OnStartRunning() { startupHandle = Sounds()->PlayAudioClip(startupSound, volume); }
    void OnShooting() {
        running.Start(runningSoundLoop, volume);
        shooting.Start(shootingSoundLoop, volume);
    }
    void OnStopRunning() {
        running.Stop();
        shooting.Stop();
        if (!Sounds()) return;
        startupHandle = Sounds()->RemoveAndInvalidate(startupHandle);
        if (minigun->Shooting() && stopSound) Sounds()->PlayAudioClip(stopSound, volume);
    }

    float volume = 1;
    Ref<Sound> pickupSound, startupSound, stopSound, runningSoundLoop, shootingSoundLoop;
    EDITOR_FIELDS(MinigunSounds, Component, volume, pickupSound, startupSound, stopSound, runningSoundLoop,
                  shootingSoundLoop)

    Ref<Minigun> minigun;
    AudioPlaybackHandle startupHandle;
    HeldSound running, shooting;
};
COMPONENT(MinigunSounds);

}  // namespace Zandrel
