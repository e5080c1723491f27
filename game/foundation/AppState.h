#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What everybody may ask about the start: whether the save is there, and how often and for how long the game has been
/// played on this device. The GameInitializer brings it about.
class AppState {
public:
    /// Raised once a start, when everybody may load his part of the save.
    static inline StaticEvent<> OnAppStateLoaded;
    /// Turns true right after that. Start-up tasks that need the save wait for it.
    static inline PerRun<bool> SavefileSynchronizedAndInitialized = false;
    /// Raised once an install.
    static inline StaticEvent<> OnInitializeApp;

    static inline PerRun<int> AppStartCount = 0;  ///< this one included
    static inline PerRun<DateTime> AppInstallDate;
    static inline PerRun<int> PlayerDay = 0;  ///< grows by one at a start that comes a day after the last such one
};

}  // namespace Zandrel
