#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Particle systems that play and stop as one.
class ParticleEffect : public Component {
    EDITOR_FIELDS(ParticleEffect, Component)
};

}  // namespace Zandrel
