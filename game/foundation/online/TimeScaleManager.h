#pragma once

namespace Zandrel {

/// Freezes the whole game while something that must not be played through is checked. Freezes may stand inside each
/// other: the last one to end lets the game go on as it was.
struct TimeScaleManager {
    static void FreezeApp();
    static void ContinueApp();
};

}  // namespace Zandrel
