#pragma once

#include "game/round/weapons/ClonePearlBullet.h"

namespace Zandrel {

/// What a hit has set on a box. It goes with it.
class BoxRider : public Component, public IBoxDestroyHandler {
public:
    void ReceiveBoxToDestroy(Ref<Box> box) override { boxToDestroy = box; }

protected:
    void OnDeactivated() override { Destroy(Ref<Object>(object)); }
    void DestroyBox();

private:
    EDITOR_FIELDS(BoxRider, Component)
    Ref<Box> boxToDestroy;
};

/// Lifts its hammer and strikes.
class MiniBonker : public BoxRider {
protected:
    void OnStarted() override { Bonk(); }

private:
    Routine Bonk();

    float buildupRotation = 20, buildupDuration = 1;
    float endRotation = -6, endDuration = 0.3f;
    Ref<Sound> bonkSound;
    float bonkSoundVolume = 0.55f;
    EDITOR_FIELDS(MiniBonker, BoxRider, buildupRotation, buildupDuration, endRotation, endDuration, bonkSound,
                  bonkSoundVolume)
};

/// Slaps the box a few times.
class SlipperSlapper : public BoxRider {
protected:
    void OnStarted() override;

private:
    float destroyBoxAfterSeconds = 1.2f;
    std::vector<Ref<Sound>> slapSounds;
    float slapSoundVolume = 0.55f, slapSoundRepeatRate = 0.3f;
    EDITOR_FIELDS(SlipperSlapper, BoxRider, destroyBoxAfterSeconds, slapSounds, slapSoundVolume, slapSoundRepeatRate)
};

}  // namespace Zandrel
