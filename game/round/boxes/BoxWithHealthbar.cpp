#include "engine/Controls.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/weapons/WeaponManager.h"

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
COMPONENT(BoxWithHealthbar);

/// The skeleton, drawn from seven parts.
class BoxScarySkeleton : public BoxWithHealthbar {
public:
    int SetSortingOrder(int sortingOrder) override;

private:
    Ref<Sprite> torso, skull, leftArm, rightArm, hip, leftLeg, rightLeg;
    EDITOR_FIELDS(BoxScarySkeleton, BoxWithHealthbar, torso, skull, leftArm, rightArm, hip, leftLeg, rightLeg)
};
COMPONENT(BoxScarySkeleton);

void BoxWithHealthbar::OnCreated() {
    Box::OnCreated();
    health = hitsToBreak;
    healthSlider->SetRange(0, static_cast<float>(hitsToBreak));
    healthSlider->SetValue(static_cast<float>(hitsToBreak));
    float gold = static_cast<float>(Random::Int(goldToDrop));
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (scaleGoldRewardWithWeapon && weapon) gold *= weapon->CurrencyMultiplier();
    finalGoldToDrop = RoundUp(gold);
}

void BoxWithHealthbar::HandleProjectileCollision(float) {
    healthSlider->SetValue(static_cast<float>(--health));
    alreadyGrantedBullet = false;
    if (health > 0) {
        markedForDestroy = false;  // a hammer took it for done
        return collision->ResetCollision();
    }
    MarkBoxDestroyedByProjectileCollision();
    BoxSpawnManager::Instance()->RemoveBox(this);
}

void BoxWithHealthbar::Reward() {
    if (!alreadyGrantedReward) {
        std::string gained =
            ExtensionMethods::FormatWithSeparators(GoldManager::Instance()->AddValueIngame(finalGoldToDrop));
        AddPopupData(PopupData(PopupType::Coins).SetTextPopup("+" + gained));
    }
    ParticleManager::Instance()->InstantiateParticleEffect(doubleCoinsParticles, object->Position());
    if (specificEventBoxDestroyedEvent) specificEventBoxDestroyedEvent->Invoke(1);
    Analytics::LogEvent("scary_skeleton_destroyed");
    Box::Reward();
}

void BoxWithHealthbar::RewardNothing() {
    ParticleManager::Instance()->InstantiateParticleEffect(doubleCoinsParticles, object->Position());
    Box::RewardNothing();
}

int BoxScarySkeleton::SetSortingOrder(int sortingOrder) {
    for (Ref<Sprite> part : {leftLeg, rightLeg}) part->object->SetOrder(sortingOrder);
    for (Ref<Sprite> part : {torso, hip}) part->object->SetOrder(sortingOrder + 1);
    for (Ref<Sprite> part : {skull, leftArm, rightArm}) part->object->SetOrder(sortingOrder + 2);
    return sortingOrder + 2;
}

}  // namespace Zandrel
