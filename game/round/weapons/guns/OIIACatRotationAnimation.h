#pragma once

#include "engine/Animator.h"
#include "game/round/weapons/HeldSound.h"

namespace Zandrel {

/// A figure that turns round and round to a tune of its own; the faster, the higher.
class OIIACatRotationAnimation : public Component {
public:
    enum class Mode { Normal, Fast, UltraFast };
    void StartSpinning(Mode mode, bool playSound);
    void StopSpinning();

protected:
    void OnFrame() override { tune.FollowPause(); }

private:
    Ref<Sound> catSound;
    float catSoundVolume = 1;
    Ref<Animator> animator;
    EDITOR_FIELDS(OIIACatRotationAnimation, Component, catSound, catSoundVolume, animator)

    HeldSound tune;
};

}  // namespace Zandrel
