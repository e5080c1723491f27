#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// The scenes by their build index.
enum class Scenes {
    Preload = 0,
    Menu = 1,
    ClassicGameMode = 2,
    HeavyObjects = 4,
    SandboxScene = 5,
    Challenge_BlackBoxDanger = 6,
    Challenge_OneInTheChamber = 7,
    Challenge_BoxSprint = 8,
    Challenge_BoxMadness = 9,
    Interlude_NormalModes = 10,
    Interlude_ChallengeModes = 11,
    HardcoreGameMode = 12,
    Challenge_ArmorMadness = 13,
    Challenge_StopTeleporting = 14,
    Challenge_SlimyMatter = 15,
    Challenge_WhosHiding = 16,
    Challenge_NoAimHelp = 17,
    ComboMode = 18,
    Interlude_ComboMode = 19
};
ENUM_NAMES(Scenes, Preload, Menu, ClassicGameMode, HeavyObjects, SandboxScene, Challenge_BlackBoxDanger,
           Challenge_OneInTheChamber, Challenge_BoxSprint, Challenge_BoxMadness, Interlude_NormalModes,
           Interlude_ChallengeModes, HardcoreGameMode, Challenge_ArmorMadness, Challenge_StopTeleporting,
           Challenge_SlimyMatter, Challenge_WhosHiding, Challenge_NoAimHelp, ComboMode, Interlude_ComboMode)

}  // namespace Zandrel
