#include "game/round/FreezeManager.h"

#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxGameOver.h"

namespace Zandrel {

COMPONENT(FreezeEffect);
COMPONENT(FreezeManager);

namespace {
constexpr float kNearlyStill = 0.001f;
}  // namespace

// --- the ice

void FreezeEffect::OnCreated() {
    Ref<Box> box = object->FindInParents<Box>();
    if (!box || !box->CurrentCustomization()) return;
    if (Ref<Picture> own = box->CurrentCustomization()->FrozenEffectSprite()) frozenEffectSpriteRenderer->picture = own;
}

void FreezeEffect::StopFreezeEffect() {
    snowFlakesEffect->Play();
    animator->SetTrigger("pop_freeze");
}

// --- all boxes

void FreezeManager::OnCreated() {
    Singleton::OnCreated();
    BoxSpawnManager::onBoxDestroyed.Add(this, &FreezeManager::OnBoxDestroyed);
}

void FreezeManager::FreezeBoxes(Ref<Object> ice) {
    std::vector<Ref<Box>> boxes = BoxSpawnManager::Instance()->BoxesInAir();
    if (freezeActive || boxes.empty()) return;
    freezeActive = true;
    SlowmotionManager::Instance()->StartSlowmotion(freezeDuration, kNearlyStill, false);
    BoxSpawnManager::Instance()->SetSpawningActive(false);
    SlowmotionManager::onSlowmotionEnded.Add(this, &FreezeManager::FreezeEnded);
    for (Ref<Box> box : boxes) {
        activeFreezeEffects.push_back(
            Instantiate(ice, box->object->Position(), box->object->Angle(), Ref<Object>(box->object)));
        if (Ref<BoxGameOver> black = box.As<BoxGameOver>()) black->SetKillable(true);
    }
}

/// Nobody waits for those that froze below the picture.
void FreezeManager::OnBoxDestroyed(Ref<Box>) {
    const std::vector<Ref<Box>>& air = BoxSpawnManager::Instance()->BoxesInAir();
    auto isSeen = [](const Ref<Box>& box) { return box->IsSeen(); };
    if (freezeActive && std::none_of(air.begin(), air.end(), isSeen)) StopFreeze();
}

void FreezeManager::StopFreeze() { SlowmotionManager::Instance()->StopSlowmotion(); }

void FreezeManager::FreezeEnded() {
    SlowmotionManager::onSlowmotionEnded.Remove(this, &FreezeManager::FreezeEnded);
    freezeActive = false;
    BoxSpawnManager::Instance()->SetSpawningActive(true);
    for (Ref<Object> ice : std::exchange(activeFreezeEffects, {})) {
        if (ice) ice->Find<FreezeEffect>()->StopFreezeEffect();
    }
}

}  // namespace Zandrel
