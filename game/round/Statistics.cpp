#include "game/round/Statistics.h"

#include <limits>

#include "game/collection/balances/GoldManager.h"
#include "game/collection/goals/ChallengeManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/DataManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(Statistics);

namespace {

using Keys = DataManagerKeys;
constexpr int kReportedGames = 10;

}  // namespace

void Statistics::OnCreated() {
    PrivateSingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    AppState::OnAppStateLoaded.Add(this, &Statistics::OnAppStateLoaded);
    DataManager::onBeforeSavingSavefile.Add(this, &Statistics::OnBeforeSavingSavefile);
    GameManager::onGameStart.Add(this, &Statistics::OnGameStart);
    ComboCountManager::onComboChanged.Add(this, &Statistics::OnComboChanged);
    Box::onBoxDestroyed.Add(this, &Statistics::OnBoxDestroyed);
    GoldManager::onIngameValueChanged.Add(this, &Statistics::OnCoinsChanged);
    ChallengeManager::OnChallengeWon.Add(this, &Statistics::ChallengeManager_OnChallengeWon);
}

/// As many as fit.
void Statistics::Count(PerRun<int>& counter, int amount) {
    int64_t sum = int64_t{counter.Get()} + amount;
    counter = static_cast<int>(std::min(sum, int64_t{std::numeric_limits<int>::max()}));
}

void Statistics::OnAppStateLoaded() {
    totalPlayTime = static_cast<double>(DataManager::LoadFloat(Keys::TOTAL_PLAY_TIME));
    totalClassicGamesPlayed = DataManager::LoadInt(Keys::TOTAL_CLASSIC_GAMES_PLAYED);
    totalWonChallenges = DataManager::LoadInt(Keys::TOTAL_WON_CHALLENGES);
    highestCombo = DataManager::LoadInt(Keys::TOTAL_HIGHEST_COMBO);
    boxesDestroyed = DataManager::LoadInt(Keys::TOTAL_BOXES_DESTROYED);
    collectedGold = DataManager::LoadInt(Keys::TOTAL_GOLD_COLLECTED);
    gamesPlayedThisInstall = DataManager::LoadInt(Keys::GAMES_PLAYED_THIS_INSTALL);
}

void Statistics::OnBeforeSavingSavefile() {
    DataManager::Save(TotalPlayTime(), Keys::TOTAL_PLAY_TIME);
    DataManager::Save(TotalClassicGamesPlayed(), Keys::TOTAL_CLASSIC_GAMES_PLAYED);
    DataManager::Save(TotalWonChallenges(), Keys::TOTAL_WON_CHALLENGES);
    DataManager::Save(HighestCombo(), Keys::TOTAL_HIGHEST_COMBO);
    DataManager::Save(BoxesDestroyed(), Keys::TOTAL_BOXES_DESTROYED);
    DataManager::Save(CollectedGold(), Keys::TOTAL_GOLD_COLLECTED);
    DataManager::Save(GamesPlayedThisInstall(), Keys::GAMES_PLAYED_THIS_INSTALL);
}

void Statistics::OnGameStart() {
    for (PerRun<int>* counter : {&sessionGameCount, &totalClassicGamesPlayed, &gamesPlayedThisInstall})
        Count(*counter, 1);
    if (sessionGameCount > kReportedGames) return;
    Analytics::LogCustomEvent("session_game_count", {{"game_count", "game_" + std::to_string(SessionGameCount())}});
}

void Statistics::OnComboChanged(int combo) {
    if (!GameManager::IsInSandbox()) highestCombo = std::max(highestCombo.Get(), combo);
}

void Statistics::OnBoxDestroyed(BoxDestroyReason reason, BoxType) {
    if (reason == BoxDestroyReason::ProjectileCollision && !GameManager::IsInSandbox()) Count(boxesDestroyed, 1);
}

}  // namespace Zandrel
