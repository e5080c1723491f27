#pragma once

#include "game/round/boxes/Box.h"

namespace Zandrel {

/// Hit once, it falls into smaller ones that sink slowly. Those don't split again.
class BoxSlime : public Box {
public:
    bool CanStilSplit() const { return canStilSplit; }
    void HandleProjectileCollision(float boxKillDelay) override;
    void ResetBox() override;

protected:
    void OnFrame() override;
    bool HasFallenOut() const override;

private:
    static void SpawnMiniSlimeBox(const BoxSlime& parent, Vec2 origin, int spawnAmount, int splitNumber);

    Ref<Sound> splitSound;
    float splitBoxScaleFactor = 1;
    MinMaxFloat childBoxYVelocity, childBoxXVelocity;
    MinMaxInt splitBoxCount;
    EDITOR_FIELDS(BoxSlime, Box, splitSound, splitBoxScaleFactor, childBoxYVelocity, childBoxXVelocity, splitBoxCount)

    bool canStilSplit = true;
    float dampedSeconds = 0;  // until a little one may fall
};

}  // namespace Zandrel
