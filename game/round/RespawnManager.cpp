#include "game/round/RespawnManager.h"

#include "game/collection/Database.h"
#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/boxes/SpecialBoxes.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(RespawnManager);

void RespawnManager::OnCreated() {
    Singleton::OnCreated();
    GameManager::onGameRespawn.Add(this, &RespawnManager::OnGameRespawn);
    WeaponManager::OnDefaultWeaponCreated.Add(this, &RespawnManager::FilterRespawnWeapons);
}

void RespawnManager::FilterRespawnWeapons() {
    TierData::Type tier = DynamicTierManager::Instance()->MirrorWeapon()->Tier()->TierType();
    filteredRespawnWeapons.clear();
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (weapon->IsVisibleForPlayer() &&
            (weapon->IsPowerup() || IsNotUnlockedWeaponFromTierToCompareOrDynamic(weapon, tier))) {
            filteredRespawnWeapons.push_back(weapon);
        }
    }
}

/// A weapon that the player could soon own.
bool RespawnManager::IsNotUnlockedWeaponFromTierToCompareOrDynamic(Ref<WeaponData> weapon, TierData::Type tier) {
    TierData::Type own = weapon->Tier()->TierType();
    return !weapon->IsUnlocked() && (own == TierData::Type::Dynamic || own == tier);
}

bool RespawnManager::ExtraReward() const { return ScoreManager::GetIngameScore() >= 0; }

Ref<WeaponData> RespawnManager::GetRespawnWeapon() {
    return respawnWeapon = ExtensionMethods::GetRandomElement(filteredRespawnWeapons);
}

void RespawnManager::SetupRespawnWeapon() {
    if (!respawnWeapon) return;
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        if (Ref<WeaponBoxPowerup> powerup = box.As<WeaponBoxPowerup>()) powerup->DisableReward();
    }
    Ref<PowerupBoxManager> powerupBoxes = BoxSpawnManager::Instance()->GetPowerupBoxManager();
    if (powerupBoxes && respawnWeapon->IsPowerup()) powerupBoxes->PowerupBoxAvailable = false;
    constexpr float delay = 0.25f;
    ExtensionMethods::CallAfterDelay(
        this, [this] { WeaponManager::Instance()->WillSwitchWeapon(respawnWeapon->GetDefaultWeaponCustomization()); },
        delay);
}

void RespawnManager::OnGameRespawn() {
    hasRespawn = false;
    std::vector<AnalyticsParameter> parameters;
    if (GameManager::IsScored()) {
        parameters.push_back({"score", int64_t{ScoreManager::GetIngameScore()}});
    }
    parameters.push_back({"weapon", respawnWeapon ? respawnWeapon->TrackingName() : "None"});
    parameters.push_back({"gamemode", std::string(NameOf(GameManager::ActiveGamemode.Get()))});
    Analytics::LogCustomEvent("revive", parameters);
}

}  // namespace Zandrel
