#include "game/collection/WeaponCustomization.h"
#include "game/collection/goals/ComboModeManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/PluralFormatter.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/home/GameStartButton.h"
#include "game/menu/home/InterludeManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// A row of the list: a stretch with its weapon, or a reward.
class CheckpointEntry : public Component {
public:
    void SetupAsCheckpoint(int startCombo, Ref<WeaponCustomization> weapon, bool reached) {
        Show(startCombo, reached, false);
        if (weapon) weaponImage->picture = weapon->PreviewImage();
    }
    void SetupAsReward(const ComboReward& reward, int gold, bool reached) {
        Show(reward.comboThreshold, reached, true);
        Write(goldRewardAmountText, ExtensionMethods::FormatWithSeparators(gold));
        Write(evolutionTokenRewardAmountText, ExtensionMethods::FormatWithSeparators(reward.evolutionTokenReward));
    }

private:
    void Show(int combo, bool reached, bool isReward) {
        Write(comboText, std::to_string(combo));
        weaponImage->object->SetActive(!isReward);
        rewardContainer->SetActive(isReward);
        reachedObject->SetActive(reached);
    }
    Ref<Label> comboText, goldRewardAmountText, evolutionTokenRewardAmountText;
    Ref<Image> weaponImage;
    Ref<Object> rewardContainer, reachedObject;
    EDITOR_FIELDS(CheckpointEntry, Component, comboText, goldRewardAmountText, evolutionTokenRewardAmountText,
                  weaponImage, rewardContainer, reachedObject)
};
COMPONENT(CheckpointEntry);

/// The screen before a combo ride: the weapons and rewards of the day.
class InterludeComboModeManager : public InterludeManager {
protected:
    void OnCreated() override { KeepUpToDate(this, &InterludeComboModeManager::SetComboMode); }
    void OnStarted() override { startButton->SetDestinationGamemodeAndScene(Gamemode::ComboMode, Scenes::ComboMode); }

private:
    using Keys = DataManagerKeys;

    void SetComboMode() {
        std::optional<DateTime> today = ValidatedDateProvider::Date();
        if (today) today = today->Date();
        offlineOverlay->SetActive(!today);
        ShowTimeLeftToday(newDailyTimer, formatDailyTimer);
        if (std::exchange(shownDay, today) != today) {
            ComboModeManager::Instance()->ResetWeaponAssignments();
            SetCheckpoints();
        }
        Write(totalHighestComboText,
              LocalizedStringExtensions::FillAmount(formatTotalHighestComboText.Value(),
                                                    DataManager::LoadInt(Keys::COMBO_MODE_HIGHEST_COMBO), true));
        Write(todayHighestComboText, LocalizedStringExtensions::FillAmount(
                                         formatTodayHighestComboText.Value(),
                                         ComboModeManager::Instance()->GetHighestComboToday().value_or(0), true));
    }
    void SetCheckpoints() {
        while (checkpointListContainer->ChildCount() > 0) World::DestroyNow(checkpointListContainer->Child(0));
        if (!ValidatedDateProvider::HasDate()) return;
        Ref<ComboModeManager> ride = ComboModeManager::Instance();
        int best = ride->GetHighestComboToday().value_or(-1);
        std::multimap<int, std::function<void(CheckpointEntry&)>> rows;  // by their combo
        for (size_t i = 0; i < ride->Checkpoints().size(); i++) {
            int start = ride->Checkpoints()[i].startCombo;
            rows.emplace(start, [=](CheckpointEntry& row) {
                row.SetupAsCheckpoint(start, ride->GetWeaponForCheckpoint(i), best >= start);
            });
        }
        for (const ComboReward& reward : ride->ComboRewards()) {
            if (!reward.HasRewards()) continue;
            int gold = reward.goldReward > 0 ? ride->GetScaledGoldReward(reward.goldReward) : 0;
            rows.emplace(reward.comboThreshold,
                         [=](CheckpointEntry& row) { row.SetupAsReward(reward, gold, best >= reward.comboThreshold); });
        }
        for (const auto& [combo, setUp] : rows) setUp(*Instantiate(checkpointEntryTemplate, checkpointListContainer));
    }

    Ref<GameStartButton> startButton;
    Ref<Label> totalHighestComboText, todayHighestComboText;
    LocalizedString formatTotalHighestComboText, formatTodayHighestComboText;
    Ref<Label> newDailyTimer;
    LocalizedString formatDailyTimer;
    Ref<Object> offlineOverlay, checkpointListContainer;
    Ref<CheckpointEntry> checkpointEntryTemplate;
    EDITOR_FIELDS(InterludeComboModeManager, InterludeManager, startButton, totalHighestComboText,
                  todayHighestComboText, formatTotalHighestComboText, formatTodayHighestComboText, newDailyTimer,
                  formatDailyTimer, offlineOverlay, checkpointListContainer, checkpointEntryTemplate)
    std::optional<DateTime> shownDay;  // the trusted one; without it the list is empty
};
COMPONENT(InterludeComboModeManager);

}  // namespace Zandrel
