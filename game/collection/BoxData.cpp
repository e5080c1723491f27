#include "game/collection/BoxData.h"

#include "game/collection/BoxCustomization.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/LimitedEventData.h"
#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

ASSET(SharedBoxStatsData);
ASSET(BoxLevelable);
ASSET(ArmoredBoxData);
ASSET(BoxCustomizable);
ASSET(BoxData);

DataManagerKeys::Key BoxLevelable::LevelKey() const { return {DataManagerKeys::Type::Int, boxData->Id() + "_level"}; }

Ref<AdvancedUnlockable> BoxCustomizable::BelongsTo() const { return boxData; }
std::vector<Ref<Customization>> BoxCustomizable::Customizations() const {
    return {boxCustomizations.begin(), boxCustomizations.end()};
}

Ref<BoxCustomization> BoxData::GetSelectedOrDefaultBoxCustomization() const {
    return GetSelectedOrDefaultCustomization().As<BoxCustomization>();
}

std::vector<Unlockable::Key> BoxData::GetKeys() const {
    std::vector<Key> keys = AdvancedUnlockable::GetKeys();
    keys.push_back(boxLevelable->LevelKey());
    return keys;
}

void BoxStats::BelongTo(Ref<BoxLevelable> levels, Ref<SharedBoxStatsData> shared) {
    boxLevelable = levels;
    sharedBoxStatsData = shared;
}

void BoxLevelable::OnLoaded() {
    for (LevelData<BoxStats>& level : levels) level.stats.BelongTo(this, shared);
}

std::vector<StatsData> BoxStats::GetData() const {
    const SharedBoxStatsData& s = *sharedBoxStatsData;
    std::vector<StatsData> rows;
    auto add = [&](LocalizedString name, float min, float max, float value, const char* unit = "") {
        rows.push_back({.StatsName = name,
                        .MinStatsSliderValue = min,
                        .MaxStatsValue = max,
                        .StatsValue = value,
                        .FormattedStatsValue = [unit](float shown) { return FormatNumber(shown) + unit; },
                        .RawFormattedStatsValue = FormatNumber});
    };
    auto addWhole = [&](LocalizedString name, int min, int max, int value) {
        add(name, static_cast<float>(min), static_cast<float>(max), static_cast<float>(value));
    };

    BoxType type = boxLevelable->GetBoxData()->GetBoxType();
    if (type != BoxType::GameOver) {
        bool pays = type == BoxType::Score;
        add(s.scoreStatsStringL, pays ? s.scoreBoxMinScoreStatsSliderValue : s.normalBoxMinScoreStatsSliderValue,
            pays ? s.scoreBoxMaxScoreStatsSliderValue : s.normalBoxMaxScoreStatsSliderValue, scoreFactor);
        rows.back().FormattedStatsValue = [](float value) { return FormatToPercentage(value) + "%"; };
        rows.back().RawFormattedStatsValue = FormatToPercentage;
    }
    switch (type) {
        case BoxType::Gold:
            addWhole(s.minGoldPerBoxStringL, s.minimumMinGoldCurrencySliderValue, s.maximumMinGoldCurrencySliderValue,
                     minimumReward);
            addWhole(s.maxGoldPerboxStringL, s.minimumMaxGoldCurrencySliderValue, s.maximumMaxGoldCurrencySliderValue,
                     maximumReward);
            break;
        case BoxType::SpecialXP:
            addWhole(s.minSpecialXPPerBoxStringL, s.minimumMinSpecialXPSliderValue, s.maximumMinSpecialXPSliderValue,
                     minimumReward);
            addWhole(s.maxSpecialXPPerBoxStringL, s.minimumMaxSpecialXPSliderValue, s.maximumMaxSpecialXPSliderValue,
                     maximumReward);
            break;
        case BoxType::Ammunition:
            add(s.probabilityIncreaseFactorStringL, s.minAmmoProbIncreaseFactorSliderValue,
                s.maxAmmoProbIncreaseFactorSliderValue, probabilityIncreaseFactor, "%");
            break;
        case BoxType::Powerup:
            add(s.probabilityIncreaseFactorStringL, s.minPowerupProbIncreaseFactorSliderValue,
                s.maxPowerupProbIncreaseFactorSliderValue, probabilityIncreaseFactor, "%");
            break;
        case BoxType::GameOver:
            addWhole(s.appearsEveryNumWavesStringL, s.minAppearAfterWaveSliderValue, s.maxAppearAfterWaveSliderValue,
                     appearEveryNumWaves);
            break;
        default: break;
    }
    return rows;
}

}  // namespace Zandrel
