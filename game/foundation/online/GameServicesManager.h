#pragma once

#include "game/foundation/IPreloadable.h"
#include "game/foundation/Timer.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "morvique/LocalizationSystem.h"
#include "services/Leaderboards.h"

namespace Zandrel {

/// The player's account with the platform: signing in, at the start and when a screen needs it, and the leaderboards.
class GameServicesManager : public SingletonDDOL<GameServicesManager>, public IPreloadable {
public:
    enum class State { NotConnected, Failed, Connected };
    enum class LeaderboardType {
        Unassigned,
        DestroyedBoxes,
        CollectedGold,
        HighestCombo,
        WonChallenges,
        NormalMode,
        HardcoreMode
    };
    struct LeaderboardData {
        LeaderboardType type{};
        std::string id;
        LocalizedString localizedName, localizedShortName, localizedValueName;
        bool hasMetaData = false;
        LocalizedString localizedMetaDataName;
        RECORD_FIELDS(LeaderboardData, type, id, localizedName, localizedShortName, localizedValueName, hasMetaData,
                      localizedMetaDataName)
    };

    /// One of them once a run: the first attempt has ended.
    static inline StaticEvent<> onInitialAuthSucceeded, onInitialAuthFailed;
    static inline StaticEvent<State> onAuthStatusChange;

    static bool IsAuthenticated() { return Instance() && Instance()->currentState == State::Connected; }
    bool TriedToConnect() const { return currentState != State::NotConnected; }
    bool IsConnecting() const { return static_cast<bool>(connectingPopup); }  ///< the player sees it
    const std::vector<LeaderboardData>& Leaderboards() const { return leaderboards; }
    /// An attempt that the player sees.
    void AttemptToReauthenticate();
    /// The platform's own screens, after signing in if need be.
    void ShowLeaderboard(LeaderboardType type);
    void ShowAllLeaderboards();
    void ShowNativeAchievementsUI();

    struct LoadLeaderboardResult {
        LeaderboardType RequestedLeaderboardType{};
        std::vector<services::Leaderboards::Score> Scores;
        services::Leaderboards::Score LocalPlayerScore;  ///< a rank of 0: none yet
    };
    /// Nobody is called back while nobody is signed in.
    static void LoadLeaderboardTopScores(LeaderboardType type, int count,
                                         Callback<const LoadLeaderboardResult&> loaded);
    /// Lost while nobody is signed in; the next start reports it again.
    static void UpdateLeaderboardScore(LeaderboardType type, int64_t score, const std::string& tag);

    static void UnlockNativeAchievement(const std::string& id);

    Routine InvokeLoadable() override { return FirstAuthenticationAttempt(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { EndFirstAttempt(); }
    std::string PreloadableName() const override { return "Zandrel.Managers.GameServicesManager"; }

protected:
    void OnCreated() override;

private:
    Routine FirstAuthenticationAttempt();
    void EndFirstAttempt();
    void SignIn(bool byPlayer);
    void OnAuthStatusChange(bool signedIn);
    void TimeoutAttemptToReauthenticate();
    void OnceSignedIn(std::function<void()> action);
    const LeaderboardData* Find(LeaderboardType type, const char* purpose) const;

    bool preventInitialConnection = false, loadDummyLeaderboardScores = false;
    float timeoutFirstAuthAttemptAfter = 5, timeoutReauthAfter = 10;
    LocalizedString connectingL;
    std::vector<LeaderboardData> leaderboards;
    EDITOR_FIELDS(GameServicesManager, SingletonDDOL<GameServicesManager>, preventInitialConnection,
                  loadDummyLeaderboardScores, timeoutFirstAuthAttemptAfter, timeoutReauthAfter, connectingL,
                  leaderboards)
    OPERATIONS(ShowAllLeaderboards, ShowNativeAchievementsUI)

    State currentState = State::NotConnected;
    Ref<Timer> timer;
    Ref<LoadingPopup> connectingPopup;
    std::function<void()> pendingAction;  // once signed in
    bool taskFinished = false;
};
ENUM_NAMES(GameServicesManager::LeaderboardType, Unassigned, DestroyedBoxes, CollectedGold, HighestCombo, WonChallenges,
           NormalMode, HardcoreMode)

}  // namespace Zandrel
