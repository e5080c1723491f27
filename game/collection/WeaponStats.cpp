#include "game/collection/WeaponStats.h"

#include "game/collection/DynamicTierManager.h"
#include "game/collection/SharedWeaponStatsData.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

// --- a weapon's values

void WeaponStats::BelongTo(Ref<WeaponLevelable> levels, Ref<SharedWeaponStatsData> shared) {
    weaponLevelable = levels;
    sharedWeaponStatsData = shared;
}

const WeaponStats& WeaponStats::Earning() const {
    if (weaponLevelable->GetWeaponData()->Tier()->TierType() != TierData::Type::Dynamic) return *this;
    return DynamicTierManager::Instance()->MirrorWeapon()->GetWeaponLevelable()->GetCurrentLevelData().stats;
}

std::string WeaponStats::FormatMultiplierToPercentage(float value, bool formatRaw) {
    return FormatToPercentage(formatRaw ? value : value - 1);
}

std::string WeaponStats::FormatFireRate(float shotsPerSecond) {
    return ExtensionMethods::FormatDecimal(shotsPerSecond);
}

StatsData WeaponStats::ShotPowerRow(bool zeroIsInstant) const {
    auto format = [zeroIsInstant, shared = sharedWeaponStatsData](float value) {
        return zeroIsInstant && value == 0 ? shared->InstantStringL().Value() : FormatNumber(value);
    };
    return {.StatsName = sharedWeaponStatsData->ShotPowerStringL(),
            .MaxStatsValue = static_cast<float>(sharedWeaponStatsData->MaxShotPowerValue()),
            .StatsValue = static_cast<float>(shotPower),
            .FormattedStatsValue = format,
            .RawFormattedStatsValue = format};
}

StatsData WeaponStats::FireRateRow(const std::string& separator) const {
    constexpr float kTenths = 10;  // as it is written, so that the next level promises no more than the row then shows
    auto format = [shared = sharedWeaponStatsData](float value, const std::string& unit) {
        return std::isinf(value) ? shared->InfiniteStringL().Value() : FormatFireRate(value) + unit;
    };
    return {.StatsName = sharedWeaponStatsData->FireRateStringL(),
            .MaxStatsValue = sharedWeaponStatsData->MaxFireRateValue(),
            .StatsValue = std::nearbyint(kTenths / fireRate) / kTenths,
            .FormattedStatsValue =
                [=, shared = sharedWeaponStatsData](float value) {
                    return format(value, separator + shared->FireRateSuffixStringL().Value());
                },
            .RawFormattedStatsValue = [=](float value) { return format(value, ""); }};
}

StatsData WeaponStats::AmmunitionRow() const {
    auto format = [shared = sharedWeaponStatsData](float value) {
        return value == 0 ? shared->InfiniteStringL().Value() : FormatNumber(value);
    };
    return {.StatsName = sharedWeaponStatsData->AmmunitionStringL(),
            .MaxStatsValue = ammunition != 0 ? static_cast<float>(sharedWeaponStatsData->MaxAmmunitionValue()) : 0,
            .StatsValue = static_cast<float>(ammunition),
            .FormattedStatsValue = format,
            .RawFormattedStatsValue = format};
}

std::vector<StatsData> WeaponStats::EarningRows() const {
    const SharedWeaponStatsData& shared = *sharedWeaponStatsData;
    TierData::Type tier = weaponLevelable->GetWeaponData()->Tier()->TierType();
    return {
        {.StatsName = shared.ScoreStatsStringL(),
         .MinStatsSliderValue = static_cast<float>(shared.GetMinStatsSliderValue(tier)),
         .MaxStatsValue = static_cast<float>(shared.GetMaxScoreStatsValue(tier)),
         .StatsValue = static_cast<float>(ScoreStats()),
         .FormattedStatsValue = FormatNumber,
         .RawFormattedStatsValue = FormatNumber,
         .IsMirrorable = true},
        {.StatsName = shared.ComboMultiplierStringL(),
         .MinStatsSliderValue = shared.GetMinComboMultiplierSliderValue(tier),
         .MaxStatsValue = shared.GetMaxComboMultiplierValue(tier),
         .StatsValue = ComboMultiplier(),
         .FormattedStatsValue = FormatNumber,
         .RawFormattedStatsValue = FormatNumber,
         .IsMirrorable = true},
        {.StatsName = shared.CurrencyMultiplierStringL(),
         .MinStatsSliderValue = shared.GetMinCurrencyMultiplierSliderValue(tier),
         .MaxStatsValue = shared.GetMaxCurrencyMultiplierValue(tier),
         .StatsValue = CurrencyMultiplier(),
         .FormattedStatsValue = [](float value) { return "+" + FormatMultiplierToPercentage(value, false) + "%"; },
         .RawFormattedStatsValue = [](float value) { return FormatMultiplierToPercentage(value, true); },
         .IsMirrorable = true,
         .StatsSprite = shared.AllCurrenciesSprite()},
    };
}

std::vector<StatsData> WeaponStats::GetData() const {
    if (weaponLevelable->GetWeaponData()->IsPowerup()) return {ShotPowerRow(false), FireRateRow(""), AmmunitionRow()};
    std::vector<StatsData> rows = EarningRows();
    rows.insert(rows.end(), {ShotPowerRow(true), FireRateRow("/"), AmmunitionRow()});
    return rows;
}

// --- an ability's values

std::string WeaponAbilityStats::GetDurationFormatted() const {
    const std::string& language = LocalizationSystem::CurrentLanguage();
    std::string gap = language == "ja" || language == "ko" ? "" : " ";
    return FormatNumber(duration) + gap + sharedWeaponAbilityStatsData->DurationSuffixStringL().Value();
}

std::vector<StatsData> WeaponAbilityStats::GetData() const {
    return {
        {.StatsName = sharedWeaponAbilityStatsData->RequiredChargeStringL(),
         .MinStatsSliderValue = 38,
         .MaxStatsValue = 54,
         .StatsValue = static_cast<float>(requiredCharge),
         .FormattedStatsValue = FormatNumber,
         .RawFormattedStatsValue = FormatNumber,
         .InvertSlider = true},
        {.StatsName = sharedWeaponAbilityStatsData->DurationStringL(),
         .MinStatsSliderValue = 4,
         .MaxStatsValue = 16.5f,
         .StatsValue = duration,
         .FormattedStatsValue = [text = GetDurationFormatted()](float) { return text; },
         .RawFormattedStatsValue = FormatNumber},
    };
}

}  // namespace Zandrel
