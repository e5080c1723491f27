#include <gtest/gtest.h>

#include "game/collection/WeaponCustomization.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GravityManager.h"
#include "game/round/ride/ComboModeIngameManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

/// A combo ride whose boxes come from the test.
struct Ride : Round {
    Ref<ComboModeManager> today = ComboModeManager::Instance();
    Ride() { Begin(); }
    void Begin() {
        GameManager::Instance()->GameEnd();
        engine::Scenes::Load("ComboMode");
        host.Frame();
        for (int i = 0; i < 1000 && !(ComboModeIngameManager::Instance() && GameManager::GameRunning); i++)
            host.Frame();
        BoxSpawnManager::Instance()->SetSpawningActive(false);
        BoxSpawnManager::Instance()->PreventNextWave = true;
    }
    void PassMidnight() {
        constexpr double kDay = 86400;
        Clock::SetDeviceTime(Clock::DeviceTime() + kDay);
        ValidatedDateProvider::Instance()->FetchValidDate(false, false, true);
        host.Run(5);
    }
    std::vector<Ref<WeaponCustomization>> Weapons() const {
        std::vector<Ref<WeaponCustomization>> weapons;
        for (size_t i = 0; i < today->Checkpoints().size(); i++) weapons.push_back(today->GetWeaponForCheckpoint(i));
        return weapons;
    }
    static int Combo() { return World::Find<ComboCountManager>()->Combo(); }
    void BreakUntil(int combo) {
        while (Combo() < combo) {
            Ref<Box> box = Throw({0, 0});
            box->SetDestroyReason(BoxDestroyReason::AbilityEffectCollision);
            BoxSpawnManager::Instance()->RemoveBox(box);
            host.Frame();
        }
    }
};

TEST_F(Ride, EveryStretchHandsOutItsWeaponAndTheyComeAgain) {
    Ref<ComboModeIngameManager> ride = ComboModeIngameManager::Instance();
    const std::vector<Checkpoint>& stretches = today->Checkpoints();
    EXPECT_EQ(Gun()->GetWeaponCustomization(), today->GetWeaponForCheckpoint(0));
    BreakUntil(stretches[0].endCombo + 2);
    host.Run(2);
    EXPECT_EQ(Gun()->GetWeaponCustomization(), today->GetWeaponForCheckpoint(1));
    EXPECT_LE(Gun()->GetAmmunition()->BulletAmmo(), 8);
    World::Find<ComboCountManager>()->ResetCombo();
    EXPECT_EQ(Combo(), stretches[1].startCombo);

    int end = stretches.back().endCombo;
    BreakUntil(end);
    EXPECT_EQ(ride->ComboOffset(), end);
    EXPECT_EQ(ride->CurrentCheckpointIndex(), 0);
    for (const ComboReward& reward : today->ComboRewards())
        EXPECT_TRUE(today->IsRewardClaimed(reward.comboThreshold)) << reward.comboThreshold << " can't be reached";
    float gravity = GravityManagerBase::Instance()->Gravity();
    BreakUntil(end + stretches[0].endCombo);
    EXPECT_EQ(ride->CurrentCheckpointIndex(), 1);
    EXPECT_LT(GravityManagerBase::Instance()->Gravity(), gravity);
}

TEST_F(Ride, NoWeaponSpendsItsBulletsByItself) {
    for (int day = 0; day < 5; day++) {
        for (const Ref<WeaponCustomization>& each : Weapons()) {
            Begin();
            WeaponManager::Instance()->WillSwitchWeapon(each);
            host.Run(6);
            EXPECT_TRUE(GameManager::GameRunning) << each->GetWeaponData()->Name();
        }
        PassMidnight();
        Begin();
    }
}

TEST_F(Ride, ARewardIsPaidOnceADay) {
    const ComboReward& reward = today->ComboRewards().front();
    int before = GoldManager::Instance()->Value();
    BreakUntil(reward.comboThreshold);
    int paid = GoldManager::Instance()->Value() - before;
    EXPECT_GE(paid, reward.goldReward);
    EXPECT_EQ(DataManager::LoadString(DataManagerKeys::COMBO_MODE_CLAIMED_REWARDS),
              std::to_string(reward.comboThreshold));
    World::Find<ComboCountManager>()->ResetCombo();
    BreakUntil(reward.comboThreshold + 1);
    EXPECT_EQ(GoldManager::Instance()->Value() - before, paid);
}

TEST_F(Ride, BelongsToTheDayOnWhichItBegan) {
    int first = today->ComboRewards()[0].comboThreshold, second = today->ComboRewards()[1].comboThreshold;
    auto weapons = Weapons();
    BreakUntil(first);
    PassMidnight();
    BreakUntil(second);
    EXPECT_EQ(Weapons(), weapons);
    EXPECT_EQ(today->GetHighestComboToday(), second);

    Begin();
    EXPECT_NE(Weapons(), weapons);
    EXPECT_EQ(Gun()->GetWeaponCustomization(), Weapons()[0]);
    EXPECT_FALSE(today->IsRewardClaimed(first) || today->IsRewardClaimed(second)) << "the new day pays again";
    EXPECT_FALSE(today->GetHighestComboToday());
}

}  // namespace
}  // namespace Zandrel
