#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Jolts what holds the camera, once for a moment or on and on while a weapon runs.
class CameraShake : public Singleton<CameraShake> {
public:
    /// A jolt replaces the one before; unless told otherwise, it is that of a box. One during a trembling gives way to
    /// that again.
    void TriggerShake(float duration = 0.15f, float magnitude = 0.3f);
    void TriggerLargeShake() { TriggerShake(2, 0.3f); }
    void StartInfiniteShake(float magnitude);
    void StopShake();

protected:
    void OnCreated() override;
    void OnActivated() override { initialPosition = object->LocalPosition(); }
    void OnLateFrame() override;  // a jolt shows in the frame that asks for it

private:
    float dampingSpeed = 1;
    EDITOR_FIELDS(CameraShake, Singleton<CameraShake>, dampingSpeed)
    OPERATIONS(TriggerLargeShake)

    Vec2 initialPosition;
    float shakeDuration = 0, shakeMagnitude = 1;
    bool infiniteShake = false;
    float infiniteShakeMagnitude = 0;
};

}  // namespace Zandrel
