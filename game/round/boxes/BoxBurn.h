#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class ParticleEffect;

/// A box that a flame has touched burns for a moment and is destroyed.
class BoxBurn : public Component {
public:
    void StartBurn();
    void ResetBurn();

private:
    void DestroyBox();

    Ref<ParticleEffect> burnEffect;
    float burnDuration = 0;
    EDITOR_FIELDS(BoxBurn, Component, burnEffect, burnDuration)

    Routine burnRoutine;
    Ref<ParticleEffect> activeBurnEffect;
};

}  // namespace Zandrel
