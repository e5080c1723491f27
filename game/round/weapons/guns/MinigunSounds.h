#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class Minigun;

/// A minigun whirls up, roars while it fires, and whirls down.
class MinigunSounds : public Component {
protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    void OnStartRunning();
    void OnShooting();
    void OnStopRunning();
    void Continue(AudioPlaybackHandle& loop, Ref<Sound> sound);

    float volume = 1;
    Ref<Sound> pickupSound, startupSound, stopSound, runningSoundLoop, shootingSoundLoop;
    EDITOR_FIELDS(MinigunSounds, Component, volume, pickupSound, startupSound, stopSound, runningSoundLoop,
                  shootingSoundLoop)

    Ref<Minigun> minigun;
    AudioPlaybackHandle startupHandle, runningHandle, shootingHandle;  // the loops are kept and paused
};

}  // namespace Zandrel
