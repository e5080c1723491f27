#include "game/round/SlowmotionManager.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(SlowmotionManager);

void SlowmotionManager::OnCreated() {
    Singleton::OnCreated();
    GameManager::onGameOver.Add(this, &SlowmotionManager::StartSlowmotionInfinite);
    GameManager::onGameRespawn.Add(this, &SlowmotionManager::StopSlowmotion);
    GameManager::onGameEnd.Add(this, &SlowmotionManager::StopSlowmotion);
    BoxSpawnManager::onBoxSpawned.Add(this, &SlowmotionManager::OnBoxSpawned);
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
    if (!std::exchange(slowmotionActive, false)) return;
    activeSlowmotionTimeScale = defaultTimeScale;
    activeDelayStopSlowmotionRoutine.Stop();
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        Ref<BoxSlowmotion> slow = box->object->Find<BoxSlowmotion>();
        if (!slow) continue;
        slow->StopSlowmotion();
        Destroy(slow);
    }
    onSlowmotionEnded.Raise();
}

}  // namespace Zandrel
