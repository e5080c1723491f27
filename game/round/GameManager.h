#pragma once

#include "game/Zandrel.h"
#include "game/collection/RewardType.h"

namespace Zandrel {

class ChallengeModeBase;
class CountdownOverlay;
class UIPopup;

/// The state of a round, for everybody to read, and its steps from start to end. There is no central loop: the others
/// listen.
class GameManager : public Singleton<GameManager> {
public:
    enum class GameOverReason { Lives, Ammunition, None, Timeout };
    enum class Orientation { Left, Right };

    static inline StaticEvent<> onGameStart, onGameOver, onGameEnd, onGamePause, onGameResume, onGameRespawn;
    static inline StaticEvent<const std::string&> onGameFaulty;  ///< the weapon couldn't be loaded, with the reason

    static inline PerRun<bool> GameRunning = false;  ///< from a start, resume or respawn to the next game over or pause
    static inline PerRun<bool> IsPaused = false;
    static inline PerRun<bool> GameEnded = false;  ///< the scene is being left
    static inline PerRun<bool> GameFaulty = false;
    static inline PerRun<Gamemode> ActiveGamemode = Gamemode::None;
    static inline PerRun<Orientation> orientation = Orientation::Left;  ///< the side of the weapon
    /// 1, and -1 with the weapon on the right: turns over what is meant for the left.
    static float Side() { return orientation == Orientation::Right ? -1.0f : 1.0f; }
    static inline PerRun<GameOverReason> gameOverReason = GameOverReason::Lives;
    /// The playground has weapons and boxes, but no round ever runs there.
    static bool IsInSandbox() { return ActiveGamemode == Gamemode::Sandbox; }
    static bool IsInComboMode() { return ActiveGamemode == Gamemode::ComboMode; }
    /// Only some rounds have a score, and with it experience and boosters.
    static bool IsScored() { return ActiveGamemode == Gamemode::Classic || ActiveGamemode == Gamemode::Hardcore; }
    /// Whether the player may act.
    static bool IsPlaying();

    void GameStart();
    /// Ends the round, or only the power-up that is out.
    void CheckGameOver(GameOverReason reason);
    void GameOver(GameOverReason reason);
    void GameRespawn();
    /// Leaves the round for good.
    void GameEnd();

    void GamePauseWithPauseScreen();
    void GameResume();
    void SetFaultyGame(const std::string& message);

    /// The rule of this round, if it is a dare.
    void SetChallenge(Ref<ChallengeModeBase> challenge);
    Ref<ChallengeModeBase> ActiveChallenge() const { return activeChallenge; }
    /// Whether winning it pays; decided when the round ends.
    bool AllowChallengeReward() const { return allowChallengeReward; }

    /// What the save holds, to all boards.
    static void PushLeaderboardScores();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;  // what happens in the same frame still counts
    void OnDisposed() override;
    void OnAppFocused(bool focus) override;
    void OnAppQuitting() override { GameRunning = false; }  // what goes with the program isn't lost

private:
    /// Every way into a running round: a start, the end of a pause, a second chance. It waits for who has looked away.
    void Run(StaticEvent<>& announced);
    void GamePause();
    void EndChallenge();
    Routine ShowEarnedMedalsSequence();

    Gamemode gamemode = Gamemode::None;
    Ref<UIPopup> gameOverScreen, pauseScreen, multiplierLevelOverviewPopup;
    bool pauseOnFocus = true;
    EDITOR_FIELDS(GameManager, Singleton<GameManager>, gamemode, gameOverScreen, pauseScreen,
                  multiplierLevelOverviewPopup, pauseOnFocus)

    Ref<CountdownOverlay> activeCountdownOverlay;
    Ref<UIPopup> activePauseScreen;
    Ref<ChallengeModeBase> activeChallenge;
    bool allowChallengeReward = false;
    std::vector<int> earnedMedalsThisSession;
};
ENUM_NAMES(GameManager::GameOverReason, Lives, Ammunition, None, Timeout)
ENUM_NAMES(GameManager::Orientation, Left, Right)

}  // namespace Zandrel
