#include <gtest/gtest.h>

#include "engine/Controls.h"
#include "game/foundation/DataManager.h"
#include "game/round/tutorial/OrientationSetupPopup.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using State = TutorialManager::TutorialState;

struct Lesson : FirstStart {
    int shots = 0;

    Lesson() {
        WeaponManager::onShotFired.Add(Always([this] { shots++; }));
        host.Run(1.5);
    }
    static State Now() { return TutorialManager::Instance()->CurrentState(); }
    void Aim(double seconds) {
        Input::FingerDown(1, {300, 250});
        host.Run(seconds);
    }
    void Tap() {
        Input::FingerDown(2, {900, 250});
        host.Run(0.05);
        Input::FingerUp(2);
        host.Run(0.3);
    }
    /// Whatever flies leaves the air.
    void Remove(BoxDestroyReason reason) {
        for (int i = 0; i < 500 && BoxSpawnManager::Instance()->BoxesInAir().empty(); i++) host.Frame();
        Ref<Box> box = BoxSpawnManager::Instance()->BoxesInAir().at(0);
        box->SetDestroyReason(reason);
        BoxSpawnManager::Instance()->RemoveBox(box);
    }
};

TEST_F(Lesson, OnlyWhoAimsMayShoot) {
    Aim(0.5);
    Tap();
    EXPECT_EQ(shots, 0);
    EXPECT_EQ(Now(), State::AimLeft);
    host.Run(2);
    EXPECT_EQ(Now(), State::ShootLeft);
    Input::FingerUp(1);
    host.Run(0.5);
    Aim(0.2);
    Tap();
    EXPECT_EQ(shots, 0) << "he had let go and has to aim for a while again";
    host.Run(2);
    Tap();
    EXPECT_EQ(shots, 1);
    EXPECT_EQ(Now(), State::ShootBoxLeft);
    Input::FingerUp(1);
}

/// Begun for fingers, it goes on for the mouse.
TEST_F(Lesson, SpeaksOfWhatThePlayerUses) {
    EXPECT_EQ(TutorialManager::InputMode, TutorialManager::TutorialInputMode::Touch);
    Input::MouseMoved({300, 250});
    Input::MouseButton(true);
    host.Run(3);
    EXPECT_EQ(Now(), State::ShootLeft);
    EXPECT_EQ(TutorialManager::InputMode, TutorialManager::TutorialInputMode::Mouse);
    Input::KeyChanged(Key::Space, true);
    host.Run(0.1);
    EXPECT_EQ(shots, 1);
    Input::Clear();
}

TEST_F(Lesson, FailuresRepeatAStepAndTheEndBeginsTheRound) {
    int bullets = Gun()->GetAmmunition()->BulletAmmo();
    for (int i = 0; i < 2; i++) TutorialManager::Instance()->NextState();
    Remove(BoxDestroyReason::OutOfBounds);
    EXPECT_EQ(Now(), State::ShootBoxLeft);
    Remove(BoxDestroyReason::ProjectileCollision);
    EXPECT_EQ(Now(), State::AimRight);
    host.Run(1);
    TutorialManager::Instance()->NextState();
    Remove(BoxDestroyReason::ProjectileCollision);
    Remove(BoxDestroyReason::ProjectileCollision);
    EXPECT_EQ(Now(), State::BoxGameOver) << "the black box has to fall";
    Remove(BoxDestroyReason::OutOfBounds);
    EXPECT_EQ(Now(), State::OrientationSetup);
    EXPECT_FALSE(GameManager::IsPlaying());
    host.Run(3);
    EXPECT_TRUE(BoxSpawnManager::Instance()->BoxesInAir().empty());

    World::Find<OrientationSetupPopup>()->object->FindChild("panel/side-right-button")->Find<Button>()->Click();
    host.Run(1.5);
    EXPECT_TRUE(GameManager::GameRunning);
    EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), bullets);
    EXPECT_TRUE(DataManager::LoadBool(DataManagerKeys::TUTORIAL_COMPLETED));
    EXPECT_FALSE(DataManager::LoadBool(DataManagerKeys::ORIENTATION_LEFT, true));
}

}  // namespace
}  // namespace Zandrel
