#pragma once

#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

/// What the player has done in his whole life. Boxes and combos of the playground don't count: there they are as easy
/// as he likes, and feats and leaderboards are made of them.
class Statistics : public PrivateSingletonDDOL<Statistics> {
public:
    static float TotalPlayTime() { return static_cast<float>(totalPlayTime.Get()); }  ///< seconds
    static int TotalClassicGamesPlayed() { return totalClassicGamesPlayed; }          ///< in every mode
    static int TotalWonChallenges() { return totalWonChallenges; }
    static int HighestCombo() { return highestCombo; }
    static int BoxesDestroyed() { return boxesDestroyed; }
    static int CollectedGold() { return collectedGold; }
    static int GamesPlayedThisInstall() { return gamesPlayedThisInstall; }
    static int SessionGameCount() { return sessionGameCount; }  ///< since the program started

protected:
    void OnCreated() override;
    /// In double precision: after some days of play a frame would no longer count.
    void OnFrame() override { totalPlayTime = totalPlayTime + static_cast<double>(Clock::Delta()); }

private:
    static void Count(PerRun<int>& counter, int amount);
    void OnAppStateLoaded();
    void OnBeforeSavingSavefile();
    void OnGameStart();
    void OnComboChanged(int combo);
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType type);
    void OnCoinsChanged(int amount) { Count(collectedGold, amount); }
    void ChallengeManager_OnChallengeWon() { Count(totalWonChallenges, 1); }

    EDITOR_FIELDS(Statistics, PrivateSingletonDDOL<Statistics>)
    static inline PerRun<double> totalPlayTime = 0.0;
    static inline PerRun<int> totalClassicGamesPlayed = 0, totalWonChallenges = 0, highestCombo = 0, boxesDestroyed = 0,
                              collectedGold = 0, gamesPlayedThisInstall = 0, sessionGameCount = 0;
};

}  // namespace Zandrel
