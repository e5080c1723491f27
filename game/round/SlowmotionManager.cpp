#include "game/round/SlowmotionManager.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(SlowmotionManager);

void SlowmotionManager::OnCreated() {
    Singleton::OnCreated();
    GameManager::onGameOver.Add(For(this, [this] { SetRoundLost(true); }));
    GameManager::onGameRespawn.Add(For(this, [this] { SetRoundLost(false); }));
    GameManager::onGameEnd.Add(For(this, [this] { SetRoundLost(false); }));
    BoxSpawnManager::onBoxSpawned.Add(this, &SlowmotionManager::OnBoxSpawned);
}

/// Whatever slowed the boxes ends with the round, and they go on slowly.
void SlowmotionManager::SetRoundLost(bool lost) {
    isRoundLost = lost;
    StopSlowmotion();
    if (lost) StartSlowmotionInfinite();
}

void SlowmotionManager::StartSlowmotion(float duration, float timeScale, bool infinite) {
    slowmotionActive = true;
    activeSlowmotionTimeScale = timeScale;
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) OnBoxSpawned(box);
    if (infinite) return;
    activeDelayStopSlowmotionRoutine = ExtensionMethods::CallAfterDelay(this, [this] { StopSlowmotion(); }, duration);
}

void SlowmotionManager::OnBoxSpawned(Ref<Box> box) {
    if (!slowmotionActive) return;
    Ref<BoxSlowmotion> slow = box->object->Find<BoxSlowmotion>();
    if (!slow) slow = box->object->Add<BoxSlowmotion>();
    slow->StartSlowmotion(activeSlowmotionTimeScale);
}

void SlowmotionManager::StopSlowmotion() {
    if (!slowmotionActive) return;
    activeDelayStopSlowmotionRoutine.Stop();
    isRoundLost ? StartSlowmotionInfinite() : LetGo();
    onSlowmotionEnded.Raise();
}

void SlowmotionManager::LetGo() {
    slowmotionActive = false;
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        Ref<BoxSlowmotion> slow = box->object->Find<BoxSlowmotion>();
        if (!slow) continue;
        slow->StopSlowmotion();
        Destroy(slow);
    }
}

}  // namespace Zandrel
