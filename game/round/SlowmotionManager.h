#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Box;

/// Slows the boxes in the air and those that follow, while everything else goes on at its speed. There is one slow
/// motion for all who ask: the last start holds, and any end ends it. A lost round is always slow.
class SlowmotionManager : public Singleton<SlowmotionManager> {
public:
    static inline StaticEvent<> onSlowmotionEnded;
    static bool IsActive() { return Instance() && Instance()->slowmotionActive; }

    void StartSlowmotion() { StartSlowmotion(defaultDuration); }
    void StartSlowmotion(float duration) { StartSlowmotion(duration, defaultTimeScale, false); }
    void StartSlowmotion(float duration, float timeScale, bool infinite);
    void StartSlowmotionInfinite() { StartSlowmotion(0, defaultTimeScale, true); }
    void StopSlowmotion();

protected:
    void OnCreated() override;

private:
    void SetRoundLost(bool lost);
    void LetGo();
    void OnBoxSpawned(Ref<Box> box);

    float defaultTimeScale = 0.25f, defaultDuration = 2;
    EDITOR_FIELDS(SlowmotionManager, Singleton<SlowmotionManager>, defaultTimeScale, defaultDuration)

    bool slowmotionActive = false, isRoundLost = false;
    float activeSlowmotionTimeScale = 0.25f;
    Routine activeDelayStopSlowmotionRoutine;
};

}  // namespace Zandrel
