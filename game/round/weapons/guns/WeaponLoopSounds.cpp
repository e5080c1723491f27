#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/ContinuousWeapon.h"
#include "game/round/weapons/HeldSound.h"

namespace Zandrel {

/// What a weapon sounds like that runs instead of firing shots: a loop between a beginning and an end.
class WeaponLoopSounds : public Component {
protected:
    void OnCreated() override {
        Ref<ContinuousWeapon> weapon = object->Find<ContinuousWeapon>();
        weapon->onStartRunning.Add(this, &WeaponLoopSounds::OnStartLoop);
        weapon->onStopRunning.Add(this, &WeaponLoopSounds::OnStopLoop);
        if (pickupSound) Sounds()->PlayAudioClip(pickupSound);
    }

private:
    void OnStartLoop() {
        Sounds()->PlayAudioClips(startSounds, volume);
        loop.Start(runningSoundLoop, volume);
    }
    void OnStopLoop() {
        loop.Stop();
        if (Sounds()) Sounds()->PlayAudioClips(stopSounds);
    }

    float volume = 1;
    Ref<Sound> pickupSound;
    std::vector<Ref<Sound>> startSounds, stopSounds;
    Ref<Sound> runningSoundLoop;
    EDITOR_FIELDS(WeaponLoopSounds, Component, volume, pickupSound, startSounds, stopSounds, runningSoundLoop)

    HeldSound loop;
};
COMPONENT(WeaponLoopSounds);

}  // namespace Zandrel
