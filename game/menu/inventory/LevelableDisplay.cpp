#include "game/menu/inventory/LevelableDisplay.h"

#include <fmt/format.h>

#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(StatsDisplay);
COMPONENT(LevelableDisplay);

// --- one property

float StatsDisplay::NormalizeStatValue(const StatsData& row) {
    float range = row.MaxStatsValue - row.MinStatsSliderValue;
    if (range <= 0) return 0;
    float share = (row.StatsValue - row.MinStatsSliderValue) / range;
    return row.InvertSlider ? 1 - share : share;
}

void StatsDisplay::Initialize(const StatsData& first, const StatsData& current, const StatsData* next,
                              const StatsDisplayStyle& style) {
    Write(statsNameText, current.StatsName);
    backgroundImage->picture = style.backgroundSprite;
    currentLevelSliderFill->picture = style.currentLevelSliderFillSprite;
    firstLevelSliderFill->picture = style.firstLevelSliderFillSprite;
    statsImage->object->SetActive(static_cast<bool>(current.StatsSprite));
    statsImage->picture = current.StatsSprite;
    Write(currentLevelValueText, current.FormattedStatsValue(current.StatsValue));

    bool full = first.StatsValue == 0;  // nothing to compare with
    firstLevelSlider->SetValueSilently(full ? 1 : NormalizeStatValue(first));
    currentLevelSlider->SetValueSilently(full ? 1 : NormalizeStatValue(current));
    constexpr double kHundredths = 100;
    float gain = next && !full && next->StatsValue != current.StatsValue  // two endless ones have no difference
                     ? static_cast<float>(
                           std::nearbyint(static_cast<double>(next->StatsValue - current.StatsValue) * kHundredths) /
                           kHundredths)
                     : 0;
    nextLevelSlider->object->SetActive(gain != 0);
    nextLevelValueText->object->SetActive(gain != 0);
    if (gain == 0) return;
    nextLevelSlider->SetValueSilently(NormalizeStatValue(*next));
    Write(nextLevelValueText, (gain > 0 ? "+" : "") + next->RawFormattedStatsValue(gain));
}

void StatsDisplay::DoPunchAnimationIfPossible(float scale, float duration) {
    if (nextLevelSlider->object->IsActive()) PunchScale(object, {scale, scale}, duration);
}

// --- the level and its pages

void LevelableDisplay::OnStarted() {
    statsScrollSnap->onCentred.Add(this, &LevelableDisplay::OnPanelCentered);
    upgradeLevelButton->GetButton()->onClick.Add(this, &LevelableDisplay::Upgrade);
    KeepUpToDate(this, &LevelableDisplay::Refresh);
}

void LevelableDisplay::Initialize(Ref<Levelable> levelable, TierData::Type tier, Mode shown) {
    assignedStyle = &levelableDisplayStyles.at(0);
    assignedLevelable = levelable;
    assignedTier = tier;
    mode = shown;
    chosenLevel = mode.showMaxLevel ? levelable->MaxLevel() : 0;
    for (const Style& each : levelableDisplayStyles) {
        if (each.tierType == tier) assignedStyle = &each;
    }
    Refresh();
    OnPanelCentered(statsScrollSnap->Index(), 0);
}

void LevelableDisplay::DisplayLevel(int level, bool readOnlyMode) {
    chosenLevel = std::clamp(level, 1, assignedLevelable->MaxLevel());
    mode.readOnly = readOnlyMode;
    Refresh();
}

void LevelableDisplay::Refresh() {
    if (!assignedLevelable) return;
    int level = chosenLevel > 0 ? chosenLevel : assignedLevelable->GetCurrentLevel();
    UpdateStatsDisplays(level);
    AdjustBuyFunctionality(level);
}

std::vector<StatsData> LevelableDisplay::GetStatsForDisplay(const Levelable& levelable, int level) const {
    std::vector<StatsData> rows = levelable.GetStats(level).GetData();
    if (!mode.showSecondPageOnly || rows.size() <= kStatsPerPage) return rows;
    rows.erase(rows.begin(), rows.begin() + kStatsPerPage);
    if (rows.size() > kStatsPerPage) rows.resize(kStatsPerPage);
    return rows;
}

void LevelableDisplay::UpdateStatsDisplays(int level) {
    int last = assignedLevelable->MaxLevel();
    Write(currentLevelText, fmt::format("{}: {}/{}", levelStringL.Value(), level, last));
    currentLevelText->SetColour(mode.readOnly ? readOnlyModeColor : noReadOnlyModeColor);

    std::vector<StatsData> first = GetStatsForDisplay(*assignedLevelable, 1),
                           current = GetStatsForDisplay(*assignedLevelable, level), next, mirrored;
    if (level < last && !mode.readOnly) next = GetStatsForDisplay(*assignedLevelable, level + 1);
    Ref<WeaponData> mirror =
        assignedTier == TierData::Type::Dynamic ? DynamicTierManager::Instance()->MirrorWeapon() : Ref<WeaponData>();
    if (mirror) mirrored = GetStatsForDisplay(*mirror->GetWeaponLevelable(), 1);

    while (statsDisplays.size() < current.size()) AddDisplay();
    while (statsDisplays.size() > current.size()) RemoveLastDisplay();
    for (size_t i = 0; i < current.size(); i++) {
        bool mirrors = current[i].IsMirrorable && i < mirrored.size();
        statsDisplays[i]->Initialize(mirrors ? mirrored[i] : first[i], current[i], i < next.size() ? &next[i] : nullptr,
                                     assignedStyle->statsDisplayStyle);
    }
    paginationToggleGroup->SetActive(statsScrollSnap->Count() > 1);
}

void LevelableDisplay::AddDisplay() {
    if (statsDisplays.size() % kStatsPerPage == 0) {
        Instantiate(paginationToggleTemplate, paginationToggleGroup);
        statsScrollSnap->Add(statsContainerTemplate);
    }
    statsDisplays.push_back(Instantiate(statDisplayTemplate, statsScrollSnap->Panel(statsScrollSnap->Count() - 1)));
}

void LevelableDisplay::RemoveLastDisplay() {
    Destroy(Ref<Object>(statsDisplays.back()->object));
    statsDisplays.pop_back();
    if (statsDisplays.size() % kStatsPerPage != 0) return;
    statsScrollSnap->Remove(statsScrollSnap->Count() - 1);
    Destroy(paginationToggleGroup->Child(paginationToggleGroup->ChildCount() - 1));
}

void LevelableDisplay::OnPanelCentered(int panel, int) {
    leftArrow->SetActive(panel > 0);
    rightArrow->SetActive(panel < statsScrollSnap->Count() - 1);
    for (int i = 0; i < paginationToggleGroup->ChildCount(); i++) {
        if (Ref<Toggle> dot = paginationToggleGroup->Child(i)->Find<Toggle>()) dot->SetOnSilently(i == panel);
    }
}

// --- the next level

void LevelableDisplay::AdjustBuyFunctionality(int level) {
    bool more = level < assignedLevelable->MaxLevel();
    upgradeLevelButton->object->SetActive(!mode.readOnly && more);
    maxLevelReachedText->object->SetActive(!mode.readOnly && !more);
    if (more)
        Write(upgradeLevelCostText,
              ExtensionMethods::FormatWithSeparators(assignedLevelable->GetUpgradeCost(level + 1)));
}

void LevelableDisplay::Upgrade() {
    int nextLevel = assignedLevelable->GetCurrentLevel() + 1;
    if (nextLevel > assignedLevelable->MaxLevel() || Clock::RealNow() < upgradeWorksFrom) return;
    if (!GoldManager::Instance()->TrySpendValue(assignedLevelable->GetUpgradeCost(nextLevel))) {
        DisplayManager::Instance()->CreatePopup(notEnoughGoldPopup);
        return;
    }
    DoLevelupAnimation();
    assignedLevelable->SetCurrentLevel(nextLevel);
    DataManager::SaveSavefile();
    Sounds()->PlayAudioClip(upgradeSound);
}

void LevelableDisplay::DoLevelupAnimation() {
    Vec2 strength{punchEffectScale, punchEffectScale};
    for (Ref<Label> label : {currentLevelText, maxLevelReachedText}) {
        KillTweens(Ref<Object>(label->object), true);
        PunchScale(label->object, strength, punchEffectDuration);
    }
    size_t start = static_cast<size_t>(statsScrollSnap->Index() * kStatsPerPage);
    for (size_t i = start; i < std::min(start + kStatsPerPage, statsDisplays.size()); i++) {
        KillTweens(Ref<Object>(statsDisplays[i]->object), true);
        statsDisplays[i]->DoPunchAnimationIfPossible(punchEffectScale, punchEffectDuration);
    }
}

/// It comes where another button was: the second tap of a quick finger was meant for that one.
void LevelableDisplay::TriggerUpgradeButtonAppearAnimation() {
    constexpr double kQuickFinger = 0.3;
    upgradeWorksFrom = Clock::RealNow() + kQuickFinger;
    if (Ref<Animator> animator = upgradeLevelButton->object->Find<Animator>();
        animator && object->IsActiveInHierarchy())
        animator->SetTrigger("appear");
}

void LevelableDisplay::Replace(Ref<Object> button) {
    Rectangle place = buttonAreaContainer->GetRectangle();
    button->SetParent(buttonAreaContainer->Parent(), Keep::Local);
    button->SetRectangle(place);
    SetButtonAreaActive(false);
}

}  // namespace Zandrel
