#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponLevelable.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/weapons/IEvolvable.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct Weapons : Round {
    Ref<Box> lastBroken;
    Weapons() {
        BoxSpawnManager::onBoxDestroyed.Add(Always([this](Ref<Box> box) { lastBroken = box; }));
    }

    /// Aims straight ahead and fires at a box there.
    bool BreaksABox() {
        Vec2 middle{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
        Input::FingerDown(1, middle);
        host.Run(0.4);
        for (int i = 0; i < 240 && !Gun()->CanShoot(); i++) host.Frame();  // some have to come back first
        Vec2 ahead = Gun()->ShotPoint()->Right() * 3;
        Ref<Box> box = Throw(Gun()->ShotPoint()->Position() + ahead);
        box->PhysicsBody()->SetGravityScale(0);
        lastBroken = {};  // boxes are used again
        Input::FingerDown(2, middle);
        for (int i = 0; i < 360 && lastBroken != box; i++) host.Frame();
        Input::FingerUp(2);
        Input::FingerUp(1);
        host.Run(0.2);
        return lastBroken == box;
    }
};

/// Whatever it was before, the stall is the same again for the next one.
TEST_F(Weapons, EachBreaksTheBoxInFrontOfIt) {
    Ref<GameSceneSettings> layout = GameSceneSettingsManager::Instance()->MainGameSceneSettings();
    size_t spawners = BoxSpawnManager::Instance()->Spawner().size();
    for (GameManager::Orientation side : {GameManager::Orientation::Left, GameManager::Orientation::Right}) {
        TurnTo(side);
        for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
            std::string name = weapon->Path().substr(weapon->Path().find('#') + 1);
            SCOPED_TRACE(name + (side == GameManager::Orientation::Left ? " on the left" : " on the right"));
            int faults = Log::FaultCount();
            Take(name);
            EXPECT_EQ(GameSceneSettingsManager::Instance()->MainGameSceneSettings(), layout);
            EXPECT_EQ(BoxSpawnManager::Instance()->Spawner().size(), spawners);
            EXPECT_TRUE(BreaksABox());
            if (Ref<IEvolvable> evolvable = Gun().As<IEvolvable>()) {
                evolvable->Evolve();
                EXPECT_TRUE(BreaksABox()) << "in its stronger form";
            } else if (weapon->HasWeaponAbility()) {
                StartAbility();
                EXPECT_TRUE(BreaksABox()) << "with its ability";
            }
            EXPECT_EQ(Log::FaultCount(), faults);
        }
    }
}

/// The end of an aim lets the next shot come at once, but not the one after it.
TEST_F(Weapons, KeepTheirPace) {
    double pace = Take("sniper")->CurrentLevelWeaponStats().FireRate();
    Gun()->ForceFireShot();
    host.Run(pace / 2);
    Gun()->ResetAimWithoutShot();
    EXPECT_TRUE(Gun()->CanShoot());
    Gun()->ForceFireShot();
    host.Run(pace * 0.9);
    EXPECT_FALSE(Gun()->CanShoot());
    host.Run(pace * 0.2);
    EXPECT_TRUE(Gun()->CanShoot());
}

TEST_F(Weapons, StandUprightOnEitherSideInEitherForm) {
    Take("bumper").As<IEvolvable>()->Evolve();
    TurnTo(GameManager::Orientation::Right);
    Gun().As<IEvolvable>()->Revert();
    EXPECT_EQ(Gun()->object->Scale(), (Vec2{1, -1}));
}

TEST_F(Weapons, RoundsStandInTheLowerCornerOnTheirSide) {
    Take("smg");
    auto row = [] {
        std::vector<float> places;
        for (Object* each : Gun()->BulletInterface()->Children()) places.push_back(each->Position().x);
        std::sort(places.begin(), places.end());
        return places;
    };
    std::vector<float> left = row();
    ASSERT_EQ(left.size(), Gun()->GetAmmunition()->BulletAmmo());
    EXPECT_NEAR(left.front() - Camera::Main()->View().min.x, 0.47f, 0.01f);
    TurnTo(GameManager::Orientation::Right);
    EXPECT_NEAR(row().back(), -left.front(), 0.01f);
}

}  // namespace
}  // namespace Zandrel
