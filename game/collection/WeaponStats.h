#pragma once

#include "game/collection/Stats.h"

namespace Zandrel {

class SharedWeaponAbilityStatsData;
class SharedWeaponStatsData;
class WeaponLevelable;

/// What a weapon does at one of its levels. One of tier Dynamic scores and earns like the mirror weapon.
class WeaponStats : public Stats {
public:
    int ShotPower() const { return shotPower; }
    float FireRate() const { return fireRate; }              ///< seconds between two shots
    int Ammunition() const { return ammunition; }            ///< projectiles in a round, 0 without end
    int ScoreStats() const { return Earning().scoreStats; }  ///< for each box
    float ComboMultiplier() const { return Earning().comboMultiplier; }
    float CurrencyMultiplier() const { return Earning().currencyMultiplier; }  ///< of gold and XP

    std::vector<StatsData> GetData() const override;
    /// 1.25 as 25, or, raw, as 125.
    static std::string FormatMultiplierToPercentage(float value, bool formatRaw);
    static std::string FormatFireRate(float shotsPerSecond);

    void BelongTo(Ref<WeaponLevelable> levels, Ref<SharedWeaponStatsData> shared);

    RECORD_FIELDS(WeaponStats, shotPower, fireRate, ammunition, scoreStats, comboMultiplier, currencyMultiplier)

private:
    /// Whose score, combo and currency values count.
    const WeaponStats& Earning() const;
    std::vector<StatsData> EarningRows() const;
    StatsData ShotPowerRow(bool zeroIsInstant) const;
    StatsData FireRateRow(const std::string& separator) const;
    StatsData AmmunitionRow() const;

    int shotPower = 0;
    float fireRate = 0;
    int ammunition = 0;
    int scoreStats = 0;
    float comboMultiplier = 1, currencyMultiplier = 1;
    Ref<WeaponLevelable> weaponLevelable;
    Ref<SharedWeaponStatsData> sharedWeaponStatsData;
};

/// What a weapon's ability does at one of its levels.
class WeaponAbilityStats : public Stats {
public:
    int RequiredCharge() const { return requiredCharge; }
    float Duration() const { return duration; }  ///< seconds
    std::string GetDurationFormatted() const;
    std::vector<StatsData> GetData() const override;

    void BelongTo(Ref<SharedWeaponAbilityStatsData> shared) { sharedWeaponAbilityStatsData = shared; }

    RECORD_FIELDS(WeaponAbilityStats, requiredCharge, duration)

private:
    int requiredCharge = 0;
    float duration = 0;
    Ref<SharedWeaponAbilityStatsData> sharedWeaponAbilityStatsData;
};

}  // namespace Zandrel
