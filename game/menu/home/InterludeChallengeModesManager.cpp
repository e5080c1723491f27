#include "game/collection/WeaponCustomization.h"
#include "game/collection/goals/ChallengeManager.h"
#include "game/foundation/PluralFormatter.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/menu/home/GameStartButton.h"
#include "game/menu/home/InterludeManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// The screen before the dare of the day.
class InterludeChallengeModesManager : public InterludeManager {
protected:
    void OnCreated() override { KeepUpToDate(this, &InterludeChallengeModesManager::SetChallenge); }

private:
    void SetChallenge() {
        ShowTimeLeftToday(newChallengeTimer, formatChallengeTimer);
        const ChallengeEntry* entry = ChallengeManager::Instance()->ActiveChallenge();
        offlineOverlay->SetActive(!entry);
        if (!entry) return;
        startButton->SetDestinationGamemodeAndScene(Gamemode::Challenge, entry->scene);
        Write(titleText, entry->challengeName);
        Write(longDescriptionText, entry->challengeDescription);
        weaponImage->picture = ChallengeManager::Instance()->GetChallengeWeapon()->PreviewImage();
        SetRewards(*entry);
        SetStatus();
    }
    void SetRewards(const ChallengeEntry& entry) {
        bool completed = ChallengeManager::Instance()->IsChallengeCompleted();
        claimedOberlay->SetActive(completed);
        rewardOverlay->SetActive(!completed);
        Write(goldRewardText, std::to_string(ChallengeManager::Instance()->ApplyGoldMultiplier(entry.goldReward)));
        Write(tokenRewardText, std::to_string(entry.tokenReward));
    }
    void SetStatus() {
        float best = ChallengeManager::Instance()->GetBestChallengeCompletionPct();
        Write(bestRunText, PluralFormatter::Format(formatBestRunText, {static_cast<double>(RoundDown(best * 100))}));
        constexpr Colour kLeaf{0.55f, 0.86f, 0.24f, 1}, kGold{1, 0.78f, 0.17f, 1};
        bool completed = ChallengeManager::Instance()->IsChallengeCompleted();
        Write(statusText, completed ? textStatusCompleted : textStatusNotCompleted);
        statusText->SetColour(completed ? kLeaf : kGold);
    }

    Ref<GameStartButton> startButton;
    Ref<Label> titleText, longDescriptionText, bestRunText;
    LocalizedString formatBestRunText;
    Ref<Label> statusText;
    LocalizedString textStatusCompleted, textStatusNotCompleted;
    Ref<Image> weaponImage;
    Ref<Label> newChallengeTimer;
    LocalizedString formatChallengeTimer;
    Ref<Object> offlineOverlay;
    Ref<Label> tokenRewardText, goldRewardText;
    Ref<Object> claimedOberlay, rewardOverlay;
    EDITOR_FIELDS(InterludeChallengeModesManager, InterludeManager, startButton, titleText, longDescriptionText,
                  bestRunText, formatBestRunText, statusText, textStatusCompleted, textStatusNotCompleted, weaponImage,
                  newChallengeTimer, formatChallengeTimer, offlineOverlay, tokenRewardText, goldRewardText,
                  claimedOberlay, rewardOverlay)
};
COMPONENT(InterludeChallengeModesManager);

}  // namespace Zandrel
