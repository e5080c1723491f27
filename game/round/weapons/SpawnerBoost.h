#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class GameSceneSettings;

/// More boxes and more room for them while an evolved weapon is out. In the sandbox the player rules over both.
class SpawnerBoost {
public:
    void Start(int spawnersToAdd);
    void Stop();  ///< as it was before; nothing if it doesn't run

private:
    Ref<GameSceneSettings> originalSettings;
    int added = 0;
};

}  // namespace Zandrel
