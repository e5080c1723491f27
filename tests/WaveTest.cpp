#include <gtest/gtest.h>

#include "game/round/FreezeManager.h"
#include "game/round/GravityManager.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxAvailability.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct Waves : Round {
    Ref<BoxSpawnManager> manager = BoxSpawnManager::Instance();

    static Ref<Box> Kind(const std::string& name) { return Content::Template("templates/boxes/" + name)->Find<Box>(); }
    /// Throws one from the middle; returns how high it flies and how long.
    std::pair<float, float> Flight(float gravity) {
        GravityManagerBase::Instance()->SetGravity(gravity);
        Random::Seed(7);  // the same target each time
        manager->Spawner()[2]->ThrowBox(Kind("default"));
        Ref<Box> box = manager->BoxesInAir().back();
        float highest = -100, seconds = 0;
        for (; !box->IsRemoved() && seconds < 9; seconds += 1 / 120.0f) {
            host.Frame();
            if (!box->IsRemoved()) highest = std::max(highest, box->object->Position().y);
        }
        return {highest, seconds};
    }
    bool IsAvailable(BoxType type) {
        const auto& available = manager->GetBoxTimeoutManager()->AvailableBoxes();
        return std::any_of(available.begin(), available.end(), [&](auto& each) { return each->box->Type() == type; });
    }
};

TEST_F(Waves, ReachTheSameHeightHoweverHardGravityPulls) {
    auto [high, slow] = Flight(-4);
    auto [highAgain, fast] = Flight(-16);
    EXPECT_NEAR(high, highAgain, 0.1);
    EXPECT_GT(high, 0);
    EXPECT_NEAR(slow / fast, 2, 0.1);
}

TEST_F(Waves, AreSweptOneByOneAndGuestsStay) {
    for (int i = 0; i < 3; i++) Throw({0, 3});
    manager->Spawner()[2]->ThrowBox(Kind("event"));
    Throw({0, 3});
    std::vector<Ref<Box>> boxes = manager->BoxesInAir();
    manager->RemoveAllBoxes(BoxSpawnManager::Source::ExplosionBox);
    host.Run(0.25);
    EXPECT_EQ(manager->BoxesInAir(), std::vector(boxes.begin() + 2, boxes.end()));
    host.Run(0.3);
    EXPECT_EQ(manager->BoxesInAir(), std::vector{boxes[3]});
    manager->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    host.Run(0.2);
    EXPECT_TRUE(manager->BoxesInAir().empty());
}

TEST_F(Waves, ThatComeAfterASweepStay) {
    manager->RemoveAllBoxes(BoxSpawnManager::Source::Other);  // there is nothing to sweep
    Ref<Box> box = Throw({0, 3});
    host.Run(0.2);
    EXPECT_EQ(manager->BoxesInAir(), std::vector{box});
    manager->RemoveAllBoxes(BoxSpawnManager::Source::PowerupStart);
    host.Run(0.11);
    EXPECT_TRUE(manager->BoxesInAir().empty());
    box = Throw({0, 3});
    host.Run(0.2);
    EXPECT_EQ(manager->BoxesInAir(), std::vector{box});
}

TEST_F(Waves, BringTheBlackBoxOnlyAfterItsNumber) {
    while (manager->WaveCount() < 6) {
        EXPECT_FALSE(IsAvailable(BoxType::GameOver)) << manager->WaveCount();
        manager->InitializeNextWave();
    }
    manager->InitializeNextWave();
    EXPECT_TRUE(IsAvailable(BoxType::GameOver));
    manager->GetBoxTimeoutManager()->PreventBoxes({BoxType::GameOver});
    EXPECT_FALSE(IsAvailable(BoxType::GameOver));
    manager->GetBoxTimeoutManager()->ResetPreventBoxes();
    EXPECT_TRUE(IsAvailable(BoxType::GameOver));
}

TEST_F(Waves, FlyByTheGravityOfAGuestWhileHeIsThere) {
    Ref<GravityManagerBase> gravity = GravityManagerBase::Instance();
    gravity->SetGravity(-12);
    Ref<Box> box = Throw({0, 2}, {1, 4});
    manager->Spawner()[2]->ThrowBox(Kind("event"));
    EXPECT_EQ(gravity->Gravity(), -6);
    EXPECT_NEAR(box->GetVelocity().y, 4 * std::sqrt(0.5f), 0.01);
    manager->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    host.Run(0.5);
    EXPECT_EQ(gravity->Gravity(), -12);
}

/// Boxes stay on their paths, and the game's clock doesn't care.
TEST_F(Waves, InSlowMotionFlyTheSameWay) {
    Ref<Box> free = Throw({-2, 0}, {0, 6}), slow = Throw({2, 0}, {0, 6});
    host.Run(0.5);
    Vec2 expected = free->object->Position() + Vec2{4, 0};
    manager->RemoveBox(free);
    slow->object->SetPosition({2, 0});
    slow->PhysicsBody()->SetVelocity({0, 6});
    SlowmotionManager::Instance()->StartSlowmotion(2, 0.25f, false);
    host.Run(1.99);
    EXPECT_NEAR(slow->object->Position().y, expected.y, 0.1);
    EXPECT_TRUE(SlowmotionManager::IsActive());
    host.Run(0.05);
    EXPECT_FALSE(SlowmotionManager::IsActive());
}

TEST_F(Waves, FrozenBelowThePictureKeepNobodyWaiting) {
    Ref<FreezeManager> freeze = FreezeManager::Instance();
    Ref<Box> seen = Throw({0, 3});
    Throw({0, -6});
    freeze->FreezeBoxes(Content::Template("templates/effects/frozen"));
    host.Run(0.5);
    EXPECT_TRUE(freeze->IsActive());
    manager->RemoveBox(seen);
    EXPECT_FALSE(freeze->IsActive());
}

}  // namespace
}  // namespace Zandrel
