#pragma once

namespace services {

/// Screens of the outside stop the game's clock: it goes on, as fast as before, when the last of them has gone.
class GameTime {
public:
    static void Hold();
    static void Release();
};

}  // namespace services
