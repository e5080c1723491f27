#pragma once

#include "game/Zandrel.h"
#include "game/round/weapons/IEvolvable.h"

namespace Zandrel {

class GameSceneSettings;

/// A weapon whose stronger form brings more boxes, and more room for them, until it is taken away. In the sandbox the
/// player rules over both.
class SpawnerBoost : public IEvolvable {
public:
    ~SpawnerBoost() override { Stop(); }

protected:
    void OnFormChanged() override { HasEvolved() ? Start() : Stop(); }
    int boxSpawnersToAdd = 0;

private:
    void Start();
    void Stop();  // as it was before
    Ref<GameSceneSettings> originalSettings;
};

}  // namespace Zandrel
