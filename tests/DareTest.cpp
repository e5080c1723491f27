#include <gtest/gtest.h>

#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/DataManager.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"
#include "game/round/BoxManager.h"
#include "game/round/ChallengeModes.h"
#include "game/round/ProtectionManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

/// The round of a dare whose boxes come from the test.
struct Dare : Round {
    Ref<ChallengeModeBase> rule;

    void Begin(const std::string& scene) {
        GameManager::Instance()->GameEnd();
        engine::Scenes::Load(scene);
        rule = {};
        for (int i = 0; i < 1000 && !(rule && GameManager::GameRunning); i++) {
            host.Frame();
            rule = World::Find<ChallengeModeBase>();
        }
        BoxSpawnManager::Instance()->SetSpawningActive(false);
        BoxSpawnManager::Instance()->PreventNextWave = true;
    }
    void Break(int boxes, BoxDestroyReason reason = BoxDestroyReason::ProjectileCollision) {
        for (int i = 0; i < boxes; i++) {
            Ref<Box> box = Throw({0, 0});
            box->SetDestroyReason(reason);
            BoxSpawnManager::Instance()->RemoveBox(box);
            host.Frame();
        }
    }
    /// To the screen that ends the round, past the medals.
    void TakeMedals() {
        host.Run(2);
        while (Ref<ItemUnlockedPopup> medal = World::Find<ItemUnlockedPopup>()) {
            medal->Close();
            host.Run(1);
        }
    }
    void Respawn() {
        rule->OnRespawn();
        GameManager::Instance()->GameRespawn();
    }
};

TEST_F(Dare, PaysOnceADayAndBeforeAnybodyAsks) {
    int gold = GoldManager::Instance()->Value(), tokens = AbilityTokenManager::Instance()->Value();
    float experience = PlayerLevelManager::Instance()->CollectedXPForNextLevel();
    Begin("Challenge_BlackBoxDanger");
    int goal = 25, wonGold = ChallengeManager::Instance()->ApplyGoldMultiplier(rule->Entry()->goldReward);
    Break(3, BoxDestroyReason::OutOfBounds);
    Break(goal / 5);
    EXPECT_EQ(rule->Progress(), 0.2f) << "what falls doesn't count, and a fifth is shown as 20%";
    Break(goal - goal / 5);
    EXPECT_TRUE(rule->IsWon());
    EXPECT_EQ(DataManager::LoadInt(DataManagerKeys::ABILITY_TOKEN_AMOUNT), tokens + rule->Entry()->tokenReward);
    EXPECT_GE(DataManager::LoadInt(DataManagerKeys::COINS), gold + wonGold);
    EXPECT_EQ(PlayerLevelManager::Instance()->CollectedXPForNextLevel(), experience);

    tokens = AbilityTokenManager::Instance()->Value();
    Begin("Challenge_BlackBoxDanger");
    Break(goal);
    EXPECT_TRUE(rule->IsWon());
    TakeMedals();
    EXPECT_EQ(AbilityTokenManager::Instance()->Value(), tokens);
}

TEST_F(Dare, ASecondChanceInASprintBringsAllOfTheTime) {
    Begin("Challenge_BoxSprint");
    BoxManager::Instance()->GetProtectionManager()->StartInfiniteProtection();
    constexpr double kTime = 40;
    host.Run(kTime - 1);
    EXPECT_TRUE(rule->IsActive());
    Respawn();
    host.Run(kTime - 1);
    EXPECT_TRUE(rule->IsActive());
    host.Run(2);
    EXPECT_FALSE(rule->IsActive() || rule->IsWon());
    EXPECT_EQ(GameManager::gameOverReason.Get(), GameManager::GameOverReason::Timeout);
    Break(100);
    EXPECT_FALSE(rule->IsWon()) << "what bursts afterwards wins nothing";
    EXPECT_LT(rule->Progress(), 1) << "a dare that is lost isn't done";
}

}  // namespace
}  // namespace Zandrel
