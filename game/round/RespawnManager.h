#pragma once

#include "game/collection/TierData.h"

namespace Zandrel {

class WeaponData;

/// The one second chance of a round, and the weapon that may come with it.
class RespawnManager : public Singleton<RespawnManager> {
public:
    bool CanAdRespawn() const { return hasRespawn; }
    /// Whether the offer may bring a weapon along, as in every round.
    bool ExtraReward() const;
    /// Chooses it by chance; empty if there is none to give.
    Ref<WeaponData> GetRespawnWeapon();
    /// Hands it over; before the round goes on.
    void SetupRespawnWeapon();

protected:
    void OnCreated() override;

private:
    void FilterRespawnWeapons();
    static bool IsNotUnlockedWeaponFromTierToCompareOrDynamic(Ref<WeaponData> weapon, TierData::Type tier);
    void OnGameRespawn();
    EDITOR_FIELDS(RespawnManager, Singleton<RespawnManager>)

    std::vector<Ref<WeaponData>> filteredRespawnWeapons;
    Ref<WeaponData> respawnWeapon;
    bool hasRespawn = true;
};

}  // namespace Zandrel
