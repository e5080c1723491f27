#include "game/round/boxes/BoxAvailability.h"

#include "game/collection/SpawnPowerupAfterPurchaseManager.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxCountdown.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(BoxTimeoutManager);
COMPONENT(ProbabilitySpawnManager);
COMPONENT(AmmoBoxSpawnManager);
COMPONENT(PowerupBoxManager);

// --- which are available

int BoxTimeoutManager::InitiallyPreventBox::SetActiveAfter() const {
    return setActiveAfterStats ? setActiveAfterStats->GetCurrentLevelData().stats.AppearEveryNumWaves()
                               : setActiveAfter;
}

void BoxTimeoutManager::OnStarted() {
    boxSpawnManager = object->Find<BoxSpawnManager>();
    PowerupManager::onWillEndPowerup.Add(this, &BoxTimeoutManager::TimeoutPowerupBox);
    for (const InitiallyPreventBox& each : initiallyPreventBoxes) {
        onWaveInitializedActions.push_back(
            {[this, entry = each.boxChance] { AddAvailableBox(entry); }, each.SetActiveAfter()});
    }
    for (const BoxChance& entry : boxSpawnManager->BoxChanceTemplates()) {
        bool prevented = std::any_of(initiallyPreventBoxes.begin(), initiallyPreventBoxes.end(),
                                     [&](const InitiallyPreventBox& each) { return each.boxChance == entry; });
        if (!prevented) availableBoxes.push_back(entry);
    }
}

void BoxTimeoutManager::CheckWaveActions() {
    for (size_t i = onWaveInitializedActions.size(); i-- > 0;) {
        if (onWaveInitializedActions[i].waveCount != boxSpawnManager->WaveCount()) continue;
        std::function<void()> action = std::move(onWaveInitializedActions[i].action);
        onWaveInitializedActions.erase(onWaveInitializedActions.begin() + static_cast<std::ptrdiff_t>(i));
        action();
    }
}

void BoxTimeoutManager::AddAvailableBox(BoxChance entry) {
    bool prevented = entry->box && preventedBoxTypes.contains(entry->box->Type());
    (prevented ? preventedAvailableBoxes : availableBoxes).push_back(entry);
}

void BoxTimeoutManager::PreventBoxes(const std::vector<BoxType>& types) {
    for (BoxType type : types) {
        preventedBoxTypes.insert(type);
        auto found = std::find_if(availableBoxes.begin(), availableBoxes.end(),
                                  [&](const BoxChance& entry) { return entry->box && entry->box->Type() == type; });
        if (found == availableBoxes.end()) continue;
        preventedAvailableBoxes.push_back(*found);
        availableBoxes.erase(found);
    }
}

void BoxTimeoutManager::ResetPreventBoxes() {
    availableBoxes.insert(availableBoxes.end(), preventedAvailableBoxes.begin(), preventedAvailableBoxes.end());
    preventedAvailableBoxes.clear();
    preventedBoxTypes.clear();
}

void BoxTimeoutManager::TimeoutPowerupBox() {
    Ref<PowerupBoxManager> powerups = boxSpawnManager->GetPowerupBoxManager();
    if (powerups) powerups->RestUntil(boxSpawnManager->WaveCount() + powerupTimeoutWaves);
}

// --- growing chances

void ProbabilitySpawnManager::OnCreated() {
    BoxSpawnManager::onWaveInitialized.Add(this, &ProbabilitySpawnManager::OnWaveInitialized);
}

void ProbabilitySpawnManager::OnWaveInitialized() {
    if (CanSpawnBox()) probability += GetProbabilityIncreaseFactor();
}

bool AmmoBoxSpawnManager::CanSpawnBox() const {
    Ref<Weapon> weapon = WeaponManager::Instance() ? WeaponManager::Instance()->ActiveWeapon() : Ref<Weapon>();
    if (!weapon || PowerupManager::IsPowerupActive()) return false;
    Ref<Ammunition> ammunition = weapon->object->Find<Ammunition>();
    return ammunition && ammunition->MaxBulletAmmo() > 0 && ammunition->BulletAmmo() <= minAmmoForBox;
}

Ref<Box> AmmoBoxSpawnManager::TakeBox() {
    probability = 0;
    return box;
}

float AmmoBoxSpawnManager::GetProbabilityIncreaseFactor() const {
    return box->CurrentBoxData()->GetBoxLevelable()->GetCurrentLevelData().stats.ProbabilityIncreaseFactor();
}

// --- power-ups

void PowerupBoxManager::OnCreated() {
    ProbabilitySpawnManager::OnCreated();
    BoxSpawnManager::onBoxDestroyed.Add(this, &PowerupBoxManager::OnBoxDestroyed);
    std::erase_if(powerupBoxTemplates, [](auto& box) { return !box || !box->WeaponToSpawn()->IsUnlocked(); });
    Random::Shuffle(powerupBoxTemplates);
    PutRecentPurchaseLast();
}

void PowerupBoxManager::PutRecentPurchaseLast() {
    auto purchases = SpawnPowerupAfterPurchaseManager::Instance();
    Ref<WeaponCustomization> bought =
        purchases ? purchases->RecentlyPurchasedPowerupWeapon() : Ref<WeaponCustomization>();
    if (!bought) return;
    auto box = std::find_if(powerupBoxTemplates.begin(), powerupBoxTemplates.end(), [&](auto& each) {
        return !each.template As<BoxCountdown>() && each->WeaponToSpawn()->Id() == bought->GetWeaponData()->Id();
    });
    if (box == powerupBoxTemplates.end()) return;
    std::rotate(box, box + 1, powerupBoxTemplates.end());
    WillSpawnRecentPurchasedPowerup = true;
    SpawnPowerupAfterPurchaseManager::onPowerupCollected.Add(this, &PowerupBoxManager::OnPowerupCollected);
}

float PowerupBoxManager::GetProbabilityIncreaseFactor() const {
    return powerupBoxData->GetBoxLevelable()->GetCurrentLevelData().stats.ProbabilityIncreaseFactor();
}

bool PowerupBoxManager::CanSpawnBox() const {
    int wave = BoxSpawnManager::Instance()->WaveCount();
    if (preventPowerups || !PowerupBoxAvailable || wave <= restsUntilWave || PowerupManager::IsPowerupActive())
        return false;
    return ComesWithoutChance() || wave >= minPowerupWaveCount;
}

void PowerupBoxManager::RestUntil(int wave) {
    restsUntilWave = wave;
    PowerupBoxAvailable = true;  // the air is being cleared
}

Ref<Box> PowerupBoxManager::GetPowerupBox(bool goToNextPowerupBox) {
    const auto& boxes = testPowerup ? testPowerups : powerupBoxTemplates;
    if (boxes.empty()) return {};
    if (goToNextPowerupBox) PowerupBoxAvailable = false;
    if (testPowerup) return Random::Of(boxes);
    if (WillSpawnRecentPurchasedPowerup) currentPowerupIndex = boxes.size() - 1;
    Ref<Box> box = boxes[currentPowerupIndex];
    if (goToNextPowerupBox) {
        currentPowerupIndex = (currentPowerupIndex + 1) % boxes.size();
        probability = 0;
    }
    return box;
}

void PowerupBoxManager::ReducePowerUpIndex() {
    size_t count = powerupBoxTemplates.size();
    if (count > 0) currentPowerupIndex = (currentPowerupIndex + count - 1) % count;
}

void PowerupBoxManager::OnBoxDestroyed(Ref<Box> removed) {
    for (Ref<BoxPowerup> each : powerupBoxTemplates) {
        if (removed->object->Template() == Ref<Object>(each->object)) PowerupBoxAvailable = true;
    }
}

}  // namespace Zandrel
