#pragma once

#include "game/collection/Levelable.h"
#include "game/collection/TierData.h"
#include "game/foundation/widgets/ButtonDisabable.h"

namespace Zandrel {

class NotEnoughGoldPopup;

/// One property of an item: what it was at level 1, what it is now, and what the next level brings.
class StatsDisplay : public Component {
public:
    struct StatsDisplayStyle {
        Ref<Picture> backgroundSprite, firstLevelSliderFillSprite, currentLevelSliderFillSprite;
        RECORD_FIELDS(StatsDisplayStyle, backgroundSprite, firstLevelSliderFillSprite, currentLevelSliderFillSprite)
    };
    void Initialize(const StatsData& first, const StatsData& current, const StatsData* next,
                    const StatsDisplayStyle& style);
    /// Only with something to gain.
    void DoPunchAnimationIfPossible(float scale, float duration);

private:
    static float NormalizeStatValue(const StatsData& row);
    Ref<Slider> firstLevelSlider;
    Ref<Image> firstLevelSliderFill;
    Ref<Slider> currentLevelSlider;
    Ref<Image> currentLevelSliderFill;
    Ref<Label> currentLevelValueText;
    Ref<Slider> nextLevelSlider;
    Ref<Label> nextLevelValueText;
    Ref<Image> backgroundImage;
    Ref<Label> statsNameText;
    Ref<Image> statsImage;
    EDITOR_FIELDS(StatsDisplay, Component, firstLevelSlider, firstLevelSliderFill, currentLevelSlider,
                  currentLevelSliderFill, currentLevelValueText, nextLevelSlider, nextLevelValueText, backgroundImage,
                  statsNameText, statsImage)
};

/// The levels of anything that has some: the present one, its properties on pages, and a button for the next.
class LevelableDisplay : public Component {
public:
    struct Mode {
        bool readOnly = false, showMaxLevel = false, showSecondPageOnly = false;
    };
    void Initialize(Ref<Levelable> levelable, TierData::Type tier, Mode mode);
    /// Another than the one that the player has reached.
    void DisplayLevel(int level, bool readOnlyMode);
    void SetButtonAreaActive(bool active) { buttonAreaContainer->SetActive(active); }
    void TriggerUpgradeButtonAppearAnimation();
    /// Puts another button in the place of the upgrade button.
    void Replace(Ref<Object> button);

protected:
    void OnStarted() override;

private:
    struct Style {
        TierData::Type tierType{};
        StatsDisplay::StatsDisplayStyle statsDisplayStyle;
        RECORD_FIELDS(Style, tierType, statsDisplayStyle)
    };
    std::vector<StatsData> GetStatsForDisplay(const Levelable& levelable, int level) const;
    void Refresh();
    void UpdateStatsDisplays(int level);
    void AddDisplay();
    void RemoveLastDisplay();
    void AdjustBuyFunctionality(int level);
    void Upgrade();
    void DoLevelupAnimation();
    void OnPanelCentered(int panel, int);

    float punchEffectScale = 0, punchEffectDuration = 0;
    Colour readOnlyModeColor, noReadOnlyModeColor;
    Ref<Label> currentLevelText;
    Ref<SnapList> statsScrollSnap;
    Ref<Object> paginationToggleGroup, leftArrow, rightArrow, buttonAreaContainer;
    Ref<ButtonDisabable> upgradeLevelButton;
    Ref<Label> upgradeLevelCostText, maxLevelReachedText;
    Ref<Object> statsContainerTemplate;
    Ref<StatsDisplay> statDisplayTemplate;
    Ref<Object> paginationToggleTemplate;
    Ref<NotEnoughGoldPopup> notEnoughGoldPopup;
    LocalizedString levelStringL;
    std::vector<Style> levelableDisplayStyles;
    Ref<Sound> upgradeSound;
    EDITOR_FIELDS(LevelableDisplay, Component, punchEffectScale, punchEffectDuration, readOnlyModeColor,
                  noReadOnlyModeColor, currentLevelText, statsScrollSnap, paginationToggleGroup, leftArrow, rightArrow,
                  buttonAreaContainer, upgradeLevelButton, upgradeLevelCostText, maxLevelReachedText,
                  statsContainerTemplate, statDisplayTemplate, paginationToggleTemplate, notEnoughGoldPopup,
                  levelStringL, levelableDisplayStyles, upgradeSound)

    static constexpr int kStatsPerPage = 3;
    Ref<Levelable> assignedLevelable;
    TierData::Type assignedTier{};
    const Style* assignedStyle = nullptr;
    std::vector<Ref<StatsDisplay>> statsDisplays;
    Mode mode;
    int chosenLevel = 0;          // 0: the one that is reached
    double upgradeWorksFrom = 0;  // in real time
};

}  // namespace Zandrel
