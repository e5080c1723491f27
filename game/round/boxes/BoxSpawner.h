#pragma once

#include "engine/Sound.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Box;
class BoxSpawnManager;

/// One place from which boxes are thrown. It plans its throws of a wave itself and never throws while its last box is
/// in the air.
class BoxSpawner : public Component {
public:
    static inline StaticEvent<Ref<Box>> onBeforeBoxThrown;  ///< with the template
    Event<> onReady;                                        ///< the wave's last box is thrown

    /// So many throws, the first at once, or after a time of this range when another spawner throws.
    void SetWave(int count, MinMaxFloat delayRange);
    /// Throws now; without a box the manager chooses one.
    void ThrowBox(Ref<Box> box = {});
    void ClearActiveBox(Ref<Box> box);
    /// After every change of place.
    void UpdateTargetPos() { boxTargetPosX = object->Position().x + boxTargetOffsetX; }
    bool WillThrowBox() const { return willThrowBox; }
    bool HasThrowsLeft() const { return iterationsLeft > 0; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    bool CanThrowBox() const;
    void ThrowBoxAfter(float delay);
    void Launch(Ref<Box> box);
    void CountThrow();

    float boxTargetOffsetX = 0;
    Ref<Sound> sound;
    EDITOR_FIELDS(BoxSpawner, Component, boxTargetOffsetX, sound)

    Ref<BoxSpawnManager> boxSpawnManager;
    Ref<Box> activeBox;
    float boxTargetPosX = 0;
    int iterationsLeft = 0;
    MinMaxFloat delayRange;
    bool willThrowBox = false;
};

}  // namespace Zandrel
