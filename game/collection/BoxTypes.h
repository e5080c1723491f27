#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What a box is. GameOver is the black one that nobody should hit.
enum class BoxType {
    Default,
    Score,
    Gold,
    Explosion,
    Ammunition,
    GameOver,
    Powerup,
    SpecialXP,
    Slime,
    Teleport,
    Event
};
ENUM_NAMES(BoxType, Default, Score, Gold, Explosion, Ammunition, GameOver, Powerup, SpecialXP, Slime, Teleport, Event)

/// What a box sounds like when it bursts.
enum class BoxMaterial { Wood, Metal, Magic, Pumpkin, PumpkinMetal, PumpkinMagic };
ENUM_NAMES(BoxMaterial, Wood, Metal, Magic, Pumpkin, PumpkinMetal, PumpkinMagic)

}  // namespace Zandrel
