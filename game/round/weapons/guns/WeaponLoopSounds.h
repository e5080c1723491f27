#pragma once

#include "game/round/weapons/HeldSound.h"

namespace Zandrel {

/// What a weapon sounds like that runs instead of firing shots: a loop between a beginning and an end.
class WeaponLoopSounds : public Component {
protected:
    void OnCreated() override;

private:
    void OnStartLoop();
    void OnStopLoop();

    float volume = 1;
    Ref<Sound> pickupSound;
    std::vector<Ref<Sound>> startSounds, stopSounds;
    Ref<Sound> runningSoundLoop;
    EDITOR_FIELDS(WeaponLoopSounds, Component, volume, pickupSound, startSounds, stopSounds, runningSoundLoop)

    HeldSound loop;
};

}  // namespace Zandrel
