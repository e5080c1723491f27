#pragma once

#include "engine/Sound.h"
#include "game/collection/Customizable.h"
#include "game/collection/Levelable.h"
#include "game/collection/TierData.h"

namespace Zandrel {

class BoxCustomization;
class BoxData;
class BoxLevelable;
enum class BoxType;
class CustomizationTheme;
class ParticleEffect;

/// What the upgrade screen needs for every kind of box: labels and how long each bar can get.
class SharedBoxStatsData : public Asset {
public:
    float normalBoxMinScoreStatsSliderValue = 0, normalBoxMaxScoreStatsSliderValue = 0;
    float scoreBoxMinScoreStatsSliderValue = 0, scoreBoxMaxScoreStatsSliderValue = 0;
    int minimumMinGoldCurrencySliderValue = 0, maximumMinGoldCurrencySliderValue = 0;
    int minimumMaxGoldCurrencySliderValue = 0, maximumMaxGoldCurrencySliderValue = 0;
    int minimumMinSpecialXPSliderValue = 0, maximumMinSpecialXPSliderValue = 0;
    int minimumMaxSpecialXPSliderValue = 0, maximumMaxSpecialXPSliderValue = 0;
    float minAmmoProbIncreaseFactorSliderValue = 0, maxAmmoProbIncreaseFactorSliderValue = 0;
    float minPowerupProbIncreaseFactorSliderValue = 0, maxPowerupProbIncreaseFactorSliderValue = 0;
    int minAppearAfterWaveSliderValue = 0, maxAppearAfterWaveSliderValue = 0;
    LocalizedString scoreStatsStringL, minGoldPerBoxStringL, maxGoldPerboxStringL, minSpecialXPPerBoxStringL,
        maxSpecialXPPerBoxStringL, probabilityIncreaseFactorStringL, appearsEveryNumWavesStringL;

private:
    EDITOR_FIELDS(SharedBoxStatsData, Asset, normalBoxMinScoreStatsSliderValue, normalBoxMaxScoreStatsSliderValue,
                  scoreBoxMinScoreStatsSliderValue, scoreBoxMaxScoreStatsSliderValue, minimumMinGoldCurrencySliderValue,
                  maximumMinGoldCurrencySliderValue, minimumMaxGoldCurrencySliderValue,
                  maximumMaxGoldCurrencySliderValue, minimumMinSpecialXPSliderValue, maximumMinSpecialXPSliderValue,
                  minimumMaxSpecialXPSliderValue, maximumMaxSpecialXPSliderValue, minAmmoProbIncreaseFactorSliderValue,
                  maxAmmoProbIncreaseFactorSliderValue, minPowerupProbIncreaseFactorSliderValue,
                  maxPowerupProbIncreaseFactorSliderValue, minAppearAfterWaveSliderValue, maxAppearAfterWaveSliderValue,
                  scoreStatsStringL, minGoldPerBoxStringL, maxGoldPerboxStringL, minSpecialXPPerBoxStringL,
                  maxSpecialXPPerBoxStringL, probabilityIncreaseFactorStringL, appearsEveryNumWavesStringL)
};

/// What a kind of box pays at one of its levels, and how often it comes.
class BoxStats : public Stats {
public:
    float ScoreFactor() const { return scoreFactor; }                    ///< of the weapon's score for a box
    MinMaxInt Reward() const { return {minimumReward, maximumReward}; }  ///< gold or star XP
    float ProbabilityIncreaseFactor() const { return probabilityIncreaseFactor; }
    int AppearEveryNumWaves() const { return appearEveryNumWaves; }  ///< of the black box: after so many waves
    std::vector<StatsData> GetData() const override;

    void BelongTo(Ref<BoxLevelable> levels, Ref<SharedBoxStatsData> shared);

    RECORD_FIELDS(BoxStats, scoreFactor, minimumReward, maximumReward, probabilityIncreaseFactor, appearEveryNumWaves)

private:
    float scoreFactor = 1;
    int minimumReward = 0, maximumReward = 0;
    float probabilityIncreaseFactor = 0;
    int appearEveryNumWaves = 0;
    Ref<BoxLevelable> boxLevelable;
    Ref<SharedBoxStatsData> sharedBoxStatsData;
};

/// The upgrade levels of a kind of box.
class BoxLevelable : public LevelableOver<BoxStats> {
public:
    Ref<BoxData> GetBoxData() const { return boxData; }
    DataManagerKeys::Key LevelKey() const override;

protected:
    void OnLoaded() override;

private:
    Ref<BoxData> boxData;
    Ref<SharedBoxStatsData> shared;
    EDITOR_FIELDS(BoxLevelable, Levelable, boxData, shared, levels)
};

/// How a skin looks and sounds while it wears armour.
class ArmoredBoxData : public Asset {
public:
    struct ArmorBreakSound {
        Ref<Sound> sound;
        float volume = 0.6f;
        RECORD_FIELDS(ArmorBreakSound, sound, volume)
    };
    Ref<Picture> ArmoredSprite() const { return armoredSprite; }
    Ref<ParticleEffect> BreakArmorEffect() const { return breakArmorEffect; }
    Ref<ParticleEffect> BreakArmorExplosion() const { return breakArmorExplosion; }
    /// One of them by chance for each break.
    const std::vector<ArmorBreakSound>& ArmorBreakSounds() const { return armorBreakSounds; }

private:
    Ref<Picture> armoredSprite;
    Ref<ParticleEffect> breakArmorEffect, breakArmorExplosion;
    std::vector<ArmorBreakSound> armorBreakSounds;
    EDITOR_FIELDS(ArmoredBoxData, Asset, armoredSprite, breakArmorEffect, breakArmorExplosion, armorBreakSounds)
};

/// The skins of a kind of box.
class BoxCustomizable : public Customizable {
public:
    const std::vector<Ref<BoxCustomization>>& BoxCustomizations() const { return boxCustomizations; }
    Ref<BoxData> GetBoxData() const { return boxData; }
    Ref<AdvancedUnlockable> BelongsTo() const override;
    std::vector<Ref<Customization>> Customizations() const override;

private:
    Ref<BoxData> boxData;
    std::vector<Ref<BoxCustomization>> boxCustomizations;
    EDITOR_FIELDS(BoxCustomizable, Customizable, boxData, boxCustomizations)
};

/// One kind of target.
class BoxData : public AdvancedUnlockable {
public:
    static inline StaticEvent<Ref<BoxData>> OnNewSelected;

    BoxType GetBoxType() const { return boxType; }
    LocalizedString BoxDescription() const { return boxDescription; }
    const std::vector<Ref<BoxCustomization>>& BoxCustomizations() const { return boxCustomizable->BoxCustomizations(); }
    Ref<BoxCustomization> GetSelectedOrDefaultBoxCustomization() const;
    Ref<BoxLevelable> GetBoxLevelable() const { return boxLevelable; }

    LocalizedString UnlockableName() const override { return boxName; }
    std::vector<Key> GetKeys() const override;
    Ref<TierData> Tier() const override { return tier; }
    Ref<Customizable> GetCustomizable() const override { return boxCustomizable; }
    Ref<Levelable> GetLevelable() const override { return boxLevelable; }

protected:
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    BoxType boxType{};
    LocalizedString boxName, boxDescription;
    Ref<TierData> tier;
    Ref<Picture> previewImage;
    Ref<BoxCustomizable> boxCustomizable;
    Ref<BoxLevelable> boxLevelable;
    EDITOR_FIELDS(BoxData, AdvancedUnlockable, boxType, boxName, boxDescription, tier, previewImage, boxCustomizable,
                  boxLevelable)
};

}  // namespace Zandrel
