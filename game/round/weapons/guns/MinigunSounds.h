#pragma once

#include "game/round/weapons/HeldSound.h"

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

    float volume = 1;
    Ref<Sound> pickupSound, startupSound, stopSound, runningSoundLoop, shootingSoundLoop;
    EDITOR_FIELDS(MinigunSounds, Component, volume, pickupSound, startupSound, stopSound, runningSoundLoop,
                  shootingSoundLoop)

    Ref<Minigun> minigun;
    AudioPlaybackHandle startupHandle;
    HeldSound running, shooting;
};

}  // namespace Zandrel
