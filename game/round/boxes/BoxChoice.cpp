// Which box a spawner throws: the first rule that applies decides.

#include "game/collection/BoxTypes.h"
#include "game/collection/LimitedEventData.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/Assistant.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {
namespace {

bool IsEventActive(LimitedEventData::Types type) {
    for (Ref<Asset> asset : Content::FindAll(LimitedEventData::StaticClass())) {
        Ref<LimitedEventData> event = asset.As<LimitedEventData>();
        if (event->Type() == type) return event->IsActiveNow();
    }
    return false;
}

bool Holds(BoxSpawnManager::ESpawnCondition condition) {
    switch (condition) {
        case BoxSpawnManager::ESpawnCondition::SpecialXpActive:
            return SpecialLevelManager::IsSpecialXpSpawningActive(false);
        case BoxSpawnManager::ESpawnCondition::SpecialXpInactive:
            return !SpecialLevelManager::IsSpecialXpSpawningActive(false);
        case BoxSpawnManager::ESpawnCondition::HalloweenSpecial:
            return IsEventActive(LimitedEventData::Types::Halloween);
        case BoxSpawnManager::ESpawnCondition::ChristmasSpecial:
            return IsEventActive(LimitedEventData::Types::Christmas);
    }
    return false;
}

}  // namespace

std::shared_ptr<BoxSpawnManager::BoxChance> BoxSpawnManager::ConditionalBoxChance::CheckAndConvertToBoxChance() const {
    return std::make_shared<BoxChance>(BoxChance{Holds(condition) ? box : fallbackBox, chance});
}

std::pair<Ref<Box>, BoxArmorMode> BoxSpawnManager::GetRandomBox() {
    Ref<LuckyOneManager> luckyOne = LuckyOneManager::Instance();
    if (GameManager::IsScored() && !hasUsedLuckyOneBooster && luckyOne && luckyOne->IsBoosterSelected() &&
        powerupBoxManager) {
        if (Ref<Box> box = powerupBoxManager->GetPowerupBox(true)) {
            hasUsedLuckyOneBooster = true;
            return {box, BoxArmorMode::PreventArmor};
        }
    }
    if (OnlyBox) return {TemplateOfType(OnlyBox.Or(BoxType::Default)), BoxArmorMode::Random};
    if (throwBoxesInOrder && !boxChanceTemplates.empty()) {
        Ref<Box> box = boxChanceTemplates[boxOrderCount]->box;
        boxOrderCount = (boxOrderCount + 1) % boxChanceTemplates.size();
        return {box, BoxArmorMode::Random};
    }
    if (powerupBoxManager && CanSpawnPowerup() && !PreventPowerUpSpawn) {
        if (Ref<Box> box = powerupBoxManager->GetPowerupBox(true)) return {box, BoxArmorMode::PreventArmor};
    }
    if (waveCount > 0 && predefinedWaves.size() >= static_cast<size_t>(waveCount)) {
        PredefinedWave& wave = predefinedWaves[static_cast<size_t>(waveCount - 1)];
        if (wave.counter < wave.predefinedWaveBoxes.size()) {
            const PredefinedWaveBox& next = wave.predefinedWaveBoxes[wave.counter++];
            if (next.box) return {next.box, next.armorMode};
        }
    }
    if (ammoBoxSpawnManager && Assistant::GetRandomBool(ammoBoxSpawnManager->Probability()) &&
        ammoBoxSpawnManager->CanSpawnBox()) {
        return {ammoBoxSpawnManager->TakeBox(), BoxArmorMode::PreventArmor};
    }
    return {GetBoxByChance(), BoxArmorMode::Random};
}

bool BoxSpawnManager::CanSpawnPowerup() const {
    if (powerupBoxManager->ComesWithoutChance()) return powerupBoxManager->CanSpawnBox();
    return Assistant::GetRandomBool(powerupBoxManager->Probability()) && powerupBoxManager->CanSpawnBox();
}

Ref<Box> BoxSpawnManager::GetBoxByChance() const {
    if (!boxTimeoutManager) return {};
    int total = 0;
    for (const auto& each : boxTimeoutManager->AvailableBoxes()) total += each->chance;
    if (total <= 0) return {};
    int drawn = Random::Int(0, total - 1);
    for (const auto& each : boxTimeoutManager->AvailableBoxes()) {
        if ((drawn -= each->chance) < 0) return each->box;
    }
    return {};
}

}  // namespace Zandrel
