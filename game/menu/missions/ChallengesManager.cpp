#include "game/menu/missions/ChallengesManager.h"

#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/online/Period.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

ASSET(SharedChallengeInfoData);
COMPONENT(ChallengesManager);
COMPONENT(DailyChallengeManager);
COMPONENT(WeeklyChallengeManager);

namespace {
constexpr size_t kChallenges = 3;
}  // namespace

// --- the record

void ChallengesManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    DataManager::onBeforeSavingSavefile.Add(this, &ChallengesManager::Save);
}

Routine ChallengesManager::Load() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized && ValidatedDateProvider::Initialized; });
    model = Records::Load<ChallengeModel>(ModelSaveKey());
    std::optional<DateTime> now = ValidatedDateProvider::Date();
    bool isFirst = model.ActiveChallengeStates.empty();
    if (!Restore()) {
        std::ranges::stable_sort(firstChallenges, {}, &FirstChallengeConfig::difficulty);
        std::vector<Ref<MissionInfoData>> missions;
        for (const FirstChallengeConfig& each : firstChallenges) missions.push_back(each.mission);
        Begin(isFirst || !now ? missions : Draw(), now.value_or(DateTime::UtcNow()));
    }
    CreateMissionTracker();
    taskFinished = true;
}
void ChallengesManager::Save() {
    if (taskFinished) Records::Save(model, ModelSaveKey());
}

ChallengesManager::ChallengeStateModel* ChallengesManager::StateOf(const std::string& missionId) {
    for (auto& [id, state] : model.ActiveChallengeStates) {
        if (id == missionId) return &state;
    }
    return nullptr;
}

double ChallengesManager::SecondsLeft(DateTime now) const {
    constexpr double kDay = 86400;
    return SecondsUntilDue(model.ExpireAt.ToUtc().SecondsSince(now), ChallengeExpireAfter() * kDay);
}

/// False if they have run out, or if the program doesn't know them any more.
bool ChallengesManager::Restore() {
    std::optional<DateTime> now = ValidatedDateProvider::Date();
    if (model.ActiveChallengeStates.size() != kChallenges || (now && SecondsLeft(*now) <= 0)) return false;
    for (const auto& [id, state] : model.ActiveChallengeStates) {
        const std::vector<Ref<MissionInfoData>>& pool = sharedChallengeInfoData->ChallengeMissions();
        auto mission = std::find_if(pool.begin(), pool.end(), [&id = id](auto& each) { return each->Id() == id; });
        if (mission == pool.end()) return false;
        activeChallenges.push_back(
            CreateChallenge(*mission, static_cast<ChallengeDifficulty>(activeChallenges.size())));
    }
    return true;
}

// --- new ones

void ChallengesManager::Begin(const std::vector<Ref<MissionInfoData>>& missions, DateTime now) {
    model = {};
    activeChallenges.clear();
    for (Ref<MissionInfoData> mission : missions) {
        activeChallenges.push_back(CreateChallenge(mission, static_cast<ChallengeDifficulty>(activeChallenges.size())));
        model.ActiveChallengeStates.push_back(
            {mission->Id(), {0, false, static_cast<ChallengeRewardType>(Random::Int(0, 1))}});
    }
    model.ExpireAt = now.AddDays(ChallengeExpireAfter());
    Records::Save(model, ModelSaveKey());
}

/// Some kinds of missions come only so often in one set.
std::vector<Ref<MissionInfoData>> ChallengesManager::Draw() const {
    std::vector<Ref<MissionInfoData>> pool = sharedChallengeInfoData->ChallengeMissions(), drawn;
    std::erase_if(pool, [](auto& mission) {
        return mission->AttachedUnlockable() && !mission->AttachedUnlockable()->IsUnlocked();
    });
    while (drawn.size() < kChallenges && !pool.empty()) {
        Ref<MissionInfoData> mission = Random::Of(pool);
        drawn.push_back(mission);
        std::erase(pool, mission);
        for (const ChallengeLimiter& limiter : challengeLimiters) {
            auto isOfType = [&](auto& each) { return each->Type() == limiter.type; };
            if (std::count_if(drawn.begin(), drawn.end(), isOfType) >= limiter.limit) std::erase_if(pool, isOfType);
        }
    }
    return drawn;
}

ChallengesManager::Challenge ChallengesManager::CreateChallenge(Ref<MissionInfoData> mission,
                                                                ChallengeDifficulty difficulty) const {
    ChallengeRewardConfig reward;
    ChallengeAmountConfig amount;
    for (const ChallengeRewardConfig& each : rewardConfigs) {
        if (each.difficulty == difficulty) reward = each;
    }
    for (const ChallengeAmountConfig& each : amountConfigs) {
        if (each.missionType == mission->Type()) amount = each;
    }
    const int amounts[] = {amount.easyAmount, amount.mediumAmount, amount.hardAmount};
    return {mission, reward.xpReward, reward.goldReward, difficulty, amounts[static_cast<size_t>(difficulty)]};
}

void ChallengesManager::RefreshChallenges() {
    if (std::optional<DateTime> now = ValidatedDateProvider::Date()) {
        missionTracker.reset();
        Begin(Draw(), *now);
        CreateMissionTracker();
    }
    DataManager::SaveSavefile();
}

// --- their progress

void ChallengesManager::CreateMissionTracker() {
    using Tracker = MissionTracker<Challenge>;
    missionTracker = std::make_unique<Tracker>(
        Tracker::Owner{[](const Challenge& each) { return each.missionInfoData; },
                       [this](const std::string& id) { return StateOf(id)->CurrentAmount; },
                       [this](const std::string& id, int amount) { StateOf(id)->CurrentAmount = amount; },
                       [](const Challenge& each, int amount) { return amount >= each.amountToReach; },
                       [this](const Challenge& each) {
                           Analytics::LogCustomEvent(CompletedChallengeEventName(),
                                                     {{"difficulty", std::string(NameOf(each.challengeDifficulty))}});
                           onChallengeCompleted.Raise(each);
                       }});
    for (const Challenge& each : activeChallenges) missionTracker->AddMission(each);
}

bool ChallengesManager::IsCollectable(const Challenge& challenge) {
    const ChallengeStateModel& state = StateOf(challenge);
    return state.CurrentAmount >= challenge.amountToReach && !state.HasCollected;
}
int ChallengesManager::NumberOfCollectableChallenges() {
    return static_cast<int>(std::count_if(activeChallenges.begin(), activeChallenges.end(),
                                          [this](const Challenge& each) { return IsCollectable(each); }));
}

}  // namespace Zandrel
