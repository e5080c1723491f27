#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What a round has to know of the lesson before the very first one. The TutorialManager gives it.
class Lesson {
public:
    /// While it lasts, shots cost nothing and boxes neither pay nor punish.
    static inline PerRun<bool> TutorialActiveOrWillBeActive = false;
    static inline PerRun<bool> PreventInput = false;  ///< the weapon rests while a side is chosen
};

}  // namespace Zandrel
