#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class GameSceneSettings;
class Weapon;

/// More boxes and more room for them while an evolved weapon is out; it ends with its weapon. In the sandbox the player
/// rules over both.
class SpawnerBoost {
public:
    explicit SpawnerBoost(Weapon& weapon) : weapon(weapon) {}
    ~SpawnerBoost() { Stop(); }

    void Start(int spawnersToAdd);
    void Stop();  ///< as it was before; nothing if it doesn't run

private:
    Weapon& weapon;
    Ref<GameSceneSettings> originalSettings;
    int added = 0;
};

}  // namespace Zandrel
