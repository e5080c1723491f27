#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Keeps the round's score and the highscores of the two modes that have one.
class ScoreManager : public Singleton<ScoreManager> {
public:
    static inline StaticEvent<> onScoreReset, onIngameScoreChanged, onNewHighscore;  ///< the last once a round

    static void AddScore(int score);
    static int GetIngameScore();
    static int GetActiveGamemodeHighscore();
    static bool IsIngameScoreHighscore() { return isIngameScoreHighscore; }
    static int ClassicHighscore() { return classic->highscore; }
    static int HardcoreHighscore() { return hardcore->highscore; }
    /// What the save holds.
    static void InitializeClassicHighscore(int score) { classic->highscore = score; }
    static void InitializeHardcoreHighscore(int score) { hardcore->highscore = score; }

protected:
    void OnCreated() override;

private:
    struct Scores {
        int highscore, ingame;
    };
    static Scores& Active();
    void ResetScore();
    void SaveHighscoreAndUpdateLeaderboard();
    EDITOR_FIELDS(ScoreManager, Singleton<ScoreManager>)

    static inline PerRun<Scores> classic = Scores{0, 0}, hardcore = Scores{0, 0};
    static inline PerRun<bool> isIngameScoreHighscore = false;
};

}  // namespace Zandrel
