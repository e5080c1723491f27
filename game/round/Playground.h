#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What weapons and boxes have to know of the playground. The SandboxManager runs it.
class Playground {
public:
    /// From the way in to the way out.
    static inline PerRun<bool> SandboxModeActive = false;
    /// True while it runs and false while it is paused, whatever its name says.
    static inline PerRun<bool> SandboxModePaused = false;
    static inline StaticEvent<> OnSandboxModeStart, OnSandboxClosed;

    /// For every ability; not above 0: its own.
    static inline PerRun<int> SandboxAbilityRequiredCharge = -1;
    static inline PerRun<float> SandboxAbilityDuration = -1.0f;  ///< in seconds
    /// How often a teleport box gets away, and how many a slime box leaves behind.
    static inline PerRun<int> TeleportBoxCount = 1, MiniSlimeCount = 1;
};

}  // namespace Zandrel
