#include "game/collection/goals/ChallengeMedalsManager.h"

#include "game/collection/goals/ChallengeManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Records.h"

namespace Zandrel {

COMPONENT(ChallengeMedalsManager);

namespace {
std::string GetChallengeKey(Scenes scene) { return "Challenge_" + std::string(NameOf(scene)); }
}  // namespace

// --- the record

void ChallengeMedalsManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    DataManager::onBeforeSavingSavefile.Add(this, &ChallengeMedalsManager::SaveMedals);
    ChallengeManager::NewChallengeAssigned.Add(this, &ChallengeMedalsManager::OnNewChallenge);
    ChallengeManager::OnChallengeWon.Add(For(this, [this] { JudgeStreaks(); }));
}

Routine ChallengeMedalsManager::Load() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    medalsModel = Records::Load<ChallengeMedalsModel>(DataManagerKeys::CHALLENGE_MEDALS);
    for (const ChallengeMedalsData& dare : allChallengeMedals) {
        for (const ChallengeMedal& medal : dare.medals) {
            MedalProgress& progress = ProgressOf(dare.challengeScene, medal.medalType);
            if (progress.IsEarned) progress.CurrentAmount = medal.targetAmount;  // the goal may have changed since
            Check(medal, progress);
        }
    }
    taskFinished = true;
    OnNewChallenge();
    onInitialized.Raise();
}

void ChallengeMedalsManager::SaveMedals() {
    if (taskFinished) Records::Save(medalsModel, DataManagerKeys::CHALLENGE_MEDALS);
}

ChallengeMedalsManager::MedalProgress& ChallengeMedalsManager::ProgressOf(Scenes scene, MedalType medal) {
    return medalsModel.MedalStates[GetChallengeKey(scene)].MedalProgresses[std::string(NameOf(medal))];
}
const ChallengeMedalsManager::MedalProgress* ChallengeMedalsManager::Find(Scenes scene, MedalType medal) const {
    auto state = medalsModel.MedalStates.find(GetChallengeKey(scene));
    if (state == medalsModel.MedalStates.end()) return nullptr;
    auto progress = state->second.MedalProgresses.find(std::string(NameOf(medal)));
    return progress == state->second.MedalProgresses.end() ? nullptr : &progress->second;
}

const ChallengeMedalsData* ChallengeMedalsManager::GetChallengeMedals(Scenes scene) const {
    auto found = std::find_if(allChallengeMedals.begin(), allChallengeMedals.end(),
                              [scene](auto& each) { return each.challengeScene == scene; });
    return found == allChallengeMedals.end() ? nullptr : &*found;
}
bool ChallengeMedalsManager::IsMedalCompleted(Scenes scene, MedalType medal) const {
    const MedalProgress* progress = Find(scene, medal);
    return progress && progress->IsCompleted;
}
int ChallengeMedalsManager::GetMedalProgress(Scenes scene, MedalType medal) const {
    const MedalProgress* progress = Find(scene, medal);
    return progress ? progress->CurrentAmount : 0;
}

int ChallengeMedalsManager::GetTotalEarnedMedalsCountByType(MedalType medal) const {
    return static_cast<int>(std::count_if(allChallengeMedals.begin(), allChallengeMedals.end(),
                                          [&](auto& dare) { return IsMedalCompleted(dare.challengeScene, medal); }));
}
int ChallengeMedalsManager::GetTotalEarnedMedalsCount() const {
    int count = 0;
    for (MedalType medal : {MedalType::Bronze, MedalType::Silver, MedalType::Gold, MedalType::Insane})
        count += GetTotalEarnedMedalsCountByType(medal);
    return count;
}

// --- the dare of the day

const ChallengeMedalsData* ChallengeMedalsManager::GetActiveChallengeMedals() const {
    const ChallengeEntry* dare = ChallengeManager::Instance()->ActiveChallenge();
    return dare ? GetChallengeMedals(dare->scene) : nullptr;
}

void ChallengeMedalsManager::OnNewChallenge() {
    Ref<ChallengeManager> dares = ChallengeManager::Instance();
    if (!taskFinished || !dares || !dares->HasChallenge()) return;
    Scenes scene = dares->ActiveChallenge()->scene;
    ChallengeMedalStateModel& state = medalsModel.MedalStates[GetChallengeKey(scene)];
    if (std::exchange(state.LastChallengeDay, dares->ChallengeDay()) != dares->ChallengeDay()) {
        for (auto& [name, progress] : state.MedalProgresses) {
            if (!progress.IsCompleted) progress.CurrentAmount = 0;
        }
    }
    RecreateMissionTracker();
}

void ChallengeMedalsManager::RecreateMissionTracker() {
    using Tracker = MissionTracker<ChallengeMedalWrapper>;
    Tracker::Owner owner;
    owner.getMissionInfo = [](const ChallengeMedalWrapper& each) { return each.Medal->missionInfo; };
    owner.getCurrentAmount = [this](const std::string& id) {
        const ChallengeMedal* medal = MedalOf(id);
        return medal ? GetMedalProgress(ChallengeManager::Instance()->ActiveChallenge()->scene, medal->medalType) : 0;
    };
    owner.setCurrentAmount = [this](const std::string& id, int amount) { SetMedalCurrentAmount(id, amount); };
    owner.isCompleted = [this](const ChallengeMedalWrapper& each, int) {
        return IsMedalCompleted(each.ChallengeScene, each.Medal->medalType);
    };
    owner.onMissionCompleted = [this](const ChallengeMedalWrapper& each) {
        Earn(each.ChallengeScene, each.Medal->medalType);
    };
    missionTracker = std::make_unique<Tracker>(owner);
    const ChallengeMedalsData* data = GetActiveChallengeMedals();
    if (!data) return;
    for (const ChallengeMedal& medal : data->medals) missionTracker->AddMission({data->challengeScene, &medal});
}

const ChallengeMedal* ChallengeMedalsManager::MedalOf(const std::string& missionId) const {
    const ChallengeMedalsData* data = GetActiveChallengeMedals();
    if (!data) return nullptr;
    auto found = std::find_if(data->medals.begin(), data->medals.end(),
                              [&](auto& each) { return each.missionInfo->Id() == missionId; });
    return found == data->medals.end() ? nullptr : &*found;
}

bool ChallengeMedalsManager::IsMet(const ChallengeMedal& medal, int amount) {
    bool isTime = medal.missionInfo->Type() == MissionType::CompleteInUnderSeconds;
    return isTime ? amount > 0 && amount <= medal.targetAmount : amount >= medal.targetAmount;
}

/// A streak is only judged once the dare is won.
void ChallengeMedalsManager::Check(const ChallengeMedal& medal, MedalProgress& progress) {
    if (progress.IsEarned || medal.missionInfo->Type() == MissionType::DestroyBoxesWithoutMissingOnce) return;
    progress.IsCompleted = progress.IsEarned = IsMet(medal, progress.CurrentAmount);
}

/// The best time is the lowest.
void ChallengeMedalsManager::SetMedalCurrentAmount(const std::string& missionId, int amount) {
    const ChallengeMedal* medal = MedalOf(missionId);
    if (!medal) return;
    MedalProgress& progress = ProgressOf(ChallengeManager::Instance()->ActiveChallenge()->scene, medal->medalType);
    bool isTime = medal->missionInfo->Type() == MissionType::CompleteInUnderSeconds;
    if (!isTime || progress.CurrentAmount == 0 || amount < progress.CurrentAmount) progress.CurrentAmount = amount;
    Check(*medal, progress);
}

void ChallengeMedalsManager::Earn(Scenes scene, MedalType medal) {
    MedalProgress& progress = ProgressOf(scene, medal);
    progress.IsCompleted = progress.IsEarned = true;
    onMedalCompleted.Raise(scene, medal);
}

Routine ChallengeMedalsManager::JudgeStreaks() {
    co_await NextFrame();
    co_await NextFrame();  // the last counts of the round have arrived
    const ChallengeMedalsData* data = GetActiveChallengeMedals();
    if (!data) co_return;
    for (const ChallengeMedal& medal : data->medals) {
        const MedalProgress& progress = ProgressOf(data->challengeScene, medal.medalType);
        bool isStreak = medal.missionInfo->Type() == MissionType::DestroyBoxesWithoutMissingOnce;
        if (isStreak && !progress.IsCompleted && IsMet(medal, progress.CurrentAmount))
            Earn(data->challengeScene, medal.medalType);
    }
    CLogger::Log("<color=lime>🏆 CHALLENGE WON! Checking medals earned...</color>");
}

}  // namespace Zandrel
