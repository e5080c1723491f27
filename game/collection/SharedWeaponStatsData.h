#pragma once

#include "game/collection/TierData.h"

namespace Zandrel {

/// What the upgrade screens need for every weapon: labels, units and how long each bar can get.
class SharedWeaponStatsData : public Asset {
public:
    template <class T>
    struct TierValue {
        TierData::Type tier = TierData::Type::Common;
        T value{};
        RECORD_FIELDS(TierValue, tier, value)
    };
    template <class T>
    using TierValues = std::vector<TierValue<T>>;

    int MaxShotPowerValue() const { return maxShotPowerValue; }
    float MaxFireRateValue() const { return maxFireRateValue; }
    int MaxAmmunitionValue() const { return maxAmmunitionValue; }

    // The bars of these depend on the weapon's tier; Dynamic takes the mirror weapon's.
    int GetMinStatsSliderValue(TierData::Type tier) const {
        return GetTierValueForTier(minScoreStatsSliderValues, tier);
    }
    int GetMaxScoreStatsValue(TierData::Type tier) const { return GetTierValueForTier(maxScoreStatsValues, tier); }
    float GetMinComboMultiplierSliderValue(TierData::Type tier) const {
        return GetTierValueForTier(minComboMultiplierSliderValue, tier);
    }
    float GetMaxComboMultiplierValue(TierData::Type tier) const {
        return GetTierValueForTier(maxComboMultiplierValue, tier);
    }
    float GetMinCurrencyMultiplierSliderValue(TierData::Type tier) const {
        return GetTierValueForTier(minCurrencyMultiplierSliderValue, tier);
    }
    float GetMaxCurrencyMultiplierValue(TierData::Type tier) const {
        return GetTierValueForTier(maxCurrencyMultiplierValue, tier);
    }

    LocalizedString ShotPowerStringL() const { return shotPowerStringL; }
    LocalizedString FireRateStringL() const { return fireRateStringL; }
    LocalizedString AmmunitionStringL() const { return ammunitionStringL; }
    LocalizedString ScoreStatsStringL() const { return scoreStatsStringL; }
    LocalizedString ComboMultiplierStringL() const { return comboMultiplierStringL; }
    LocalizedString CurrencyMultiplierStringL() const { return currencyMultiplierStringL; }
    LocalizedString FireRateSuffixStringL() const { return fireRateSuffixStringL; }
    LocalizedString InstantStringL() const { return instantStringL; }
    LocalizedString InfiniteStringL() const { return infiniteStringL; }
    Ref<Picture> AllCurrenciesSprite() const { return allCurrenciesSprite; }

private:
    /// Dynamic becomes the tier of the mirror weapon.
    static TierData::Type Mirrored(TierData::Type tier);
    template <class T>
    static T GetTierValueForTier(const TierValues<T>& values, TierData::Type tier) {
        tier = Mirrored(tier);
        for (const TierValue<T>& each : values) {
            if (each.tier == tier) return each.value;
        }
        throw ProgramError("no value for tier " + std::string(NameOf(tier)));
    }

    int maxShotPowerValue = 0;
    float maxFireRateValue = 0;
    int maxAmmunitionValue = 0;
    TierValues<int> minScoreStatsSliderValues, maxScoreStatsValues;
    TierValues<float> minComboMultiplierSliderValue, maxComboMultiplierValue;
    TierValues<float> minCurrencyMultiplierSliderValue, maxCurrencyMultiplierValue;
    LocalizedString shotPowerStringL, fireRateStringL, ammunitionStringL, scoreStatsStringL, comboMultiplierStringL,
        currencyMultiplierStringL, fireRateSuffixStringL, instantStringL, infiniteStringL;
    Ref<Picture> allCurrenciesSprite;
    EDITOR_FIELDS(SharedWeaponStatsData, Asset, maxShotPowerValue, maxFireRateValue, maxAmmunitionValue,
                  minScoreStatsSliderValues, maxScoreStatsValues, minComboMultiplierSliderValue,
                  maxComboMultiplierValue, minCurrencyMultiplierSliderValue, maxCurrencyMultiplierValue,
                  shotPowerStringL, fireRateStringL, ammunitionStringL, scoreStatsStringL, comboMultiplierStringL,
                  currencyMultiplierStringL, fireRateSuffixStringL, instantStringL, infiniteStringL,
                  allCurrenciesSprite)
};

/// The labels of an ability's values.
class SharedWeaponAbilityStatsData : public Asset {
public:
    LocalizedString RequiredChargeStringL() const { return requiredChargeStringL; }
    LocalizedString DurationStringL() const { return durationStringL; }
    LocalizedString DurationSuffixStringL() const { return durationSuffixStringL; }

private:
    LocalizedString requiredChargeStringL, durationStringL, durationSuffixStringL;
    EDITOR_FIELDS(SharedWeaponAbilityStatsData, Asset, requiredChargeStringL, durationStringL, durationSuffixStringL)
};

}  // namespace Zandrel
