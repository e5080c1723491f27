#include <gtest/gtest.h>

#include "game/collection/goals/ChallengeManager.h"
#include "game/foundation/DataManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/Statistics.h"
#include "game/start/GameInitializer.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using Lives = Round;

TEST_F(Lives, AreCountedSavedAndGoOn) {
    int rounds = Statistics::TotalClassicGamesPlayed();
    GameManager::onGameStart.Raise();
    ChallengeManager::OnChallengeWon.Raise();
    ComboCountManager::onComboChanged.Raise(12);
    ComboCountManager::onComboChanged.Raise(3);
    for (BoxDestroyReason reason : {BoxDestroyReason::ProjectileCollision, BoxDestroyReason::AbilityEffectCollision,
                                    BoxDestroyReason::OutOfBounds})
        Box::onBoxDestroyed.Raise(reason, BoxType::Default);
    GameManager::ActiveGamemode = Gamemode::Sandbox;  // where everything may be easy
    ComboCountManager::onComboChanged.Raise(99);
    Box::onBoxDestroyed.Raise(BoxDestroyReason::ProjectileCollision, BoxType::Default);
    GameManager::ActiveGamemode = Gamemode::Classic;
    float played = Statistics::TotalPlayTime();
    Clock::SetTimeScale(0);
    host.Run(1);
    EXPECT_EQ(Statistics::TotalPlayTime(), played);

    for (int start : {1, 2}) {
        EXPECT_EQ(Statistics::TotalClassicGamesPlayed(), rounds + 1) << start;
        EXPECT_EQ(Statistics::TotalWonChallenges(), 1) << start;
        EXPECT_EQ(Statistics::HighestCombo(), 12) << start;
        EXPECT_EQ(Statistics::BoxesDestroyed(), 1) << start;
        DataManager::SaveSavefile();
        GameInitializer::OnAppStateLoaded.Raise();  // as the next start does it
    }
}

/// A day of play later a frame must still count.
TEST_F(Lives, AreLongerThanAFloatCanCount) {
    DataManager::Save(1e6f, DataManagerKeys::TOTAL_PLAY_TIME);
    GameInitializer::OnAppStateLoaded.Raise();
    host.Run(10);
    EXPECT_NEAR(Statistics::TotalPlayTime(), 1e6f + 10, 0.2f);
}

}  // namespace
}  // namespace Zandrel
