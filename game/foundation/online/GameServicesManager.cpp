#include "game/foundation/online/GameServicesManager.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "services/Achievements.h"
#include "services/Cloud.h"
#include "services/Leaderboards.h"

namespace Zandrel {

COMPONENT(GameServicesManager);

void GameServicesManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    timer = object->Find<Timer>();
    Preloader::AddLoadable(this);
}

void GameServicesManager::SignIn(bool byPlayer) {
    if (currentState == State::Connected) return;
    services::Cloud::SignIn(byPlayer, For(this, [this](bool signedIn) { OnAuthStatusChange(signedIn); }));
}

// --- at the start

Routine GameServicesManager::FirstAuthenticationAttempt() {
    co_await Until([] { return NetworkManager::Instance()->HasTaskFinished(); });
    if (!preventInitialConnection) SignIn(false);
    // In game time, which stands still while the player thinks about the question.
    for (float waited = 0; !TriedToConnect() && waited < timeoutFirstAuthAttemptAfter; waited += Clock::Delta())
        co_await NextFrame();
    EndFirstAttempt();
}

/// An answer that comes later still signs the player in, but his save stays on this device until the next start.
void GameServicesManager::EndFirstAttempt() {
    if (!TriedToConnect()) currentState = State::Failed;
    (IsAuthenticated() ? onInitialAuthSucceeded : onInitialAuthFailed).Raise();
    taskFinished = true;
}

void GameServicesManager::OnAuthStatusChange(bool signedIn) {
    bool isAwaited = LoadingPopup::Finish(connectingPopup);
    if (timer) {
        timer->onTimerExpired.Remove(this, &GameServicesManager::TimeoutAttemptToReauthenticate);
        timer->ResetTimer();
    }
    currentState = signedIn ? State::Connected : State::Failed;
    if (isAwaited && !signedIn) DisplayManager::Instance()->ShowConnectionErrorPopup();
    auto wanted = signedIn ? std::exchange(pendingAction, nullptr) : nullptr;
    if (isAwaited && wanted) wanted();
    onAuthStatusChange.Raise(currentState);
}

// --- when the player wants it

void GameServicesManager::AttemptToReauthenticate() {
    if (currentState == State::Connected || timer->IsTimerRunning()) return;
    timer->ResetTimer();
    timer->StartTimer(timeoutReauthAfter);
    timer->onTimerExpired.Add(this, &GameServicesManager::TimeoutAttemptToReauthenticate);
    currentState = State::Failed;
    connectingPopup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    if (connectingPopup) connectingPopup->UpdateText(connectingL);
    SignIn(true);
}

void GameServicesManager::TimeoutAttemptToReauthenticate() {
    pendingAction = nullptr;
    if (LoadingPopup::Finish(connectingPopup)) DisplayManager::Instance()->ShowConnectionErrorPopup();
    timer->onTimerExpired.Remove(this, &GameServicesManager::TimeoutAttemptToReauthenticate);
    timer->ResetTimer();
}

void GameServicesManager::OnceSignedIn(std::function<void()> action) {
    if (currentState == State::Connected) return action();
    pendingAction = std::move(action);
    AttemptToReauthenticate();
}

void GameServicesManager::ShowNativeAchievementsUI() {
    OnceSignedIn([] { services::Achievements::ShowScreen(LocalizationSystem::GetLocalisedValue("tab.achievements")); });
}

// --- leaderboards

void GameServicesManager::ShowLeaderboard(LeaderboardType type) {
    OnceSignedIn([this, type] {
        if (const LeaderboardData* board = Find(type, "show leaderboard"))
            services::Leaderboards::ShowScreen(board->id, board->localizedName.Value());
    });
}

void GameServicesManager::ShowAllLeaderboards() {
    OnceSignedIn([this] {
        std::vector<services::Leaderboards::Board> boards;
        for (const LeaderboardData& each : leaderboards) boards.push_back({each.id, each.localizedName.Value()});
        services::Leaderboards::ShowAll(boards);
    });
}

const GameServicesManager::LeaderboardData* GameServicesManager::Find(LeaderboardType type, const char* purpose) const {
    for (const LeaderboardData& each : leaderboards) {
        if (each.type == type && !each.id.empty()) return &each;
    }
    CLogger::LogError("[GameServicesManager]: Failed to " + std::string(purpose) +
                      ". No leaderboard found for type: " + std::string(NameOf(type)));
    return nullptr;
}

namespace {
/// A full board to look at. One has played without a weapon that is known.
std::vector<services::Leaderboards::Score> GetDummyTopScores() {
    return {{1, "Rosalind", 124'500'000, "bumper01"},
            {2, "Quill", 98'210'300, "stare002"},
            {3, "Old Barnaby", 41'006'950, "spinne01"},
            {4, "Mei", 12'480'000, "double03"},
            {5, "Nobody", 7'315'400, ""},
            {6, "Ferris", 2'950'125, "bumper03"},
            {7, "Tilda", 871'000, "stare001"},
            {8, "Captain Popcorn", 264'800, "double01"},
            {9, "Yusuf", 58'350, "spinne03"},
            {10, "Ann", 12'400, "bumper02"}};
}
}  // namespace

void GameServicesManager::LoadLeaderboardTopScores(LeaderboardType type, int count,
                                                   Callback<const LoadLeaderboardResult&> loaded) {
    if (Instance() && Instance()->loadDummyLeaderboardScores) {
        auto tell = [type, loaded] { loaded({type, GetDummyTopScores(), {1124, "", 853'600, "assault1"}}); };
        ExtensionMethods::CallAfterDelay(Instance().Get(), tell, 2);
        return;
    }
    if (!IsAuthenticated()) return;
    const LeaderboardData* board = Instance()->Find(type, "load top scores");
    if (!board) return;
    services::Leaderboards::LoadTop(
        board->id, count,
        Always([type, id = board->id, loaded](const std::vector<services::Leaderboards::Score>& scores) {
            loaded({type, scores, services::Leaderboards::Own(id)});
        }),
        Always([](const std::string& error) {
            CLogger::LogError("[GameServicesManager]: Failed loading top scores with error: " + error);
        }));
}

void GameServicesManager::UpdateLeaderboardScore(LeaderboardType type, int64_t score, const std::string& tag) {
    if (!IsAuthenticated()) return;
    if (const LeaderboardData* board = Instance()->Find(type, "update leaderboard score"))
        services::Leaderboards::Report(board->id, score, tag);
}

void GameServicesManager::UnlockNativeAchievement(const std::string& id) {
    if (IsAuthenticated()) services::Achievements::Unlock(id);
}

}  // namespace Zandrel
