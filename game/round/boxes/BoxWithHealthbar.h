#pragma once

#include "engine/Controls.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

/// The guest of an event: it takes several hits, each of which gives its bullet back, and pays gold.
class BoxWithHealthbar : public Box {
public:
    bool Poolable() const override { return false; }
    void HandleProjectileCollision(float boxKillDelay) override;
    void Reward() override;
    void RewardNothing() override;
    PopupType RewardPopup() const override { return PopupType::Coins; }

protected:
    void OnCreated() override;
    float GetScoreFactor() const override { return scoreFactor; }

private:
    float scoreFactor = 1;
    int hitsToBreak = 1;
    Ref<Slider> healthSlider;
    bool scaleGoldRewardWithWeapon = false;
    MinMaxInt goldToDrop;
    Ref<ParticleEffect> doubleCoinsParticles;
    Ref<IntEvent> specificEventBoxDestroyedEvent;
    EDITOR_FIELDS(BoxWithHealthbar, Box, scoreFactor, hitsToBreak, healthSlider, scaleGoldRewardWithWeapon, goldToDrop,
                  doubleCoinsParticles, specificEventBoxDestroyedEvent)

    int health = 0, finalGoldToDrop = 0;
};

/// The skeleton, drawn from seven parts.
class BoxScarySkeleton : public BoxWithHealthbar {
public:
    int SetSortingOrder(int sortingOrder) override;

private:
    Ref<Sprite> torso, skull, leftArm, rightArm, hip, leftLeg, rightLeg;
    EDITOR_FIELDS(BoxScarySkeleton, BoxWithHealthbar, torso, skull, leftArm, rightArm, hip, leftLeg, rightLeg)
};

}  // namespace Zandrel
