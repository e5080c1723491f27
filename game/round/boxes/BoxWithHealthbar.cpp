#include "game/round/boxes/BoxWithHealthbar.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(BoxWithHealthbar);
COMPONENT(BoxScarySkeleton);

void BoxWithHealthbar::OnCreated() {
    Box::OnCreated();
    health = hitsToBreak;
    healthSlider->SetRange(0, static_cast<float>(hitsToBreak));
    healthSlider->SetValue(static_cast<float>(hitsToBreak));
    float gold = static_cast<float>(Random::Int(goldToDrop));
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (scaleGoldRewardWithWeapon && weapon) gold *= weapon->CurrencyMultiplier();
    finalGoldToDrop = static_cast<int>(std::ceil(gold));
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
