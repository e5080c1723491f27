#pragma once

#include "engine/Particles.h"
#include "game/foundation/DropshadowSettings.h"

namespace Zandrel {

/// A jet of fire with its shadow.
class Flame : public Component {
public:
    void StartFlame();
    void StopFlame();
    Ref<Particles> FlamePS() const { return flamePS; }
    Ref<Particles> Shadow() const { return shadow; }

protected:
    void OnLateFrame() override;

private:
    Ref<Particles> flamePS, shadow;
    float shadowOffsetMultiplier = 1;
    EDITOR_FIELDS(Flame, Component, flamePS, shadow, shadowOffsetMultiplier)
};

}  // namespace Zandrel
