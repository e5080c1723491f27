#include <deque>

#include "game/collection/goals/LimitedEventManager.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/AnchorPosTweener.h"
#include "game/menu/missions/AchievementManager.h"
#include "game/menu/missions/ChallengesManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// Says during the round that a goal was reached; one after the other.
class ChallengeCompletedOverlay : public Component {
protected:
    void OnCreated() override {
        AchievementManager::onAchievementCompleted.Add(For(this, [this](const std::string& id) {
            const AchievementData& achievement = *AchievementManager::Instance()->GetAchievementById(id);
            const AchievementRank& rank =
                achievement.ranks[static_cast<size_t>(AchievementManager::Instance()->StateOf(id).CurrentRankIndex)];
            OnMissionCompleted(rank.missionInfo, rank.targetAmount, Source::Achievement);
        }));
        MultiplierLevelManager::onMissionCompleted.Add(
            For(this, [this](const MultiplierLevelManager::MissionWrapper& each) {
                OnMissionCompleted(each.mission->missionInfo, each.mission->amountToReach, Source::Multiplier);
            }));
        ChallengesManager::onChallengeCompleted.Add(For(this, [this](const ChallengesManager::Challenge& each) {
            OnMissionCompleted(each.missionInfoData, each.amountToReach, Source::Daily);
        }));
        LimitedEventManager::onMissionStateChanged.Add(For(this, [this](const LimitedEventData::EventMission& each) {
            const MissionTier& tier = LimitedEventManager::Instance()->CurrentTier(each);
            if (LimitedEventManager::Instance()->StateOf(each).IsCompleted)
                OnMissionCompleted(tier.missionInfo, tier.targetAmount, Source::Event);
        }));
    }

private:
    enum class Source { Achievement, Multiplier, Daily, Event };
    void OnMissionCompleted(Ref<MissionInfoData> mission, int amount, Source source) {
        notificationQueue.push_back({mission->Text(amount), titles[static_cast<size_t>(source)].Value()});
        if (!std::exchange(isShowingNotification, true)) ShowAll();
    }
    Routine ShowAll() {
        while (!notificationQueue.empty()) {
            auto [text, heading] = notificationQueue.front();
            notificationQueue.pop_front();
            Sounds()->PlayAudioClip(rewardSound);
            overlay->SetActive(true);
            Write(title, heading);
            Write(label, text);
            hasMoved = false;
            tweener->MoveIn(For(this, [this] { hasMoved = true; }));
            co_await Until([this] { return hasMoved; });
            co_await Seconds(static_cast<float>(duration));
            hasMoved = false;
            tweener->MoveOut(For(this, [this] { hasMoved = true; }));
            co_await Until([this] { return hasMoved; });
            overlay->SetActive(false);
        }
        isShowingNotification = false;
    }

    int duration = 3;  // seconds
    Ref<Sound> rewardSound;
    std::vector<LocalizedString> titles;
    Ref<Object> overlay;
    Ref<AnchorPosTweener> tweener;
    Ref<Label> label, title;
    EDITOR_FIELDS(ChallengeCompletedOverlay, Component, duration, rewardSound, titles, overlay, tweener, label, title)
    std::deque<std::pair<std::string, std::string>> notificationQueue;
    bool isShowingNotification = false, hasMoved = false;
};
COMPONENT(ChallengeCompletedOverlay);

}  // namespace Zandrel
