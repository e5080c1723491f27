#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "game/round/CameraZoom.h"
#include "game/round/LivesManager.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/abilities/BulletAbilities.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::UnorderedElementsAre;

struct Abilities : Round {
    std::vector<float> angles;  // of all projectiles
    std::vector<double> times;

    Ref<Weapon> TakeCounting(const std::string& name) {
        Ref<Weapon> weapon = Take(name);
        weapon.As<WeaponDefault>()->onBulletCreated.Add(Always([this](Ref<Bullet> bullet) {
            angles.push_back(bullet->object->Angle());
            times.push_back(Clock::SinceSceneLoad());
        }));
        return weapon;
    }
};

TEST_F(Abilities, AMultiShotIsAnEvenFanForOneRound) {
    Ref<Weapon> dart = TakeCounting("dart");
    int rounds = dart->GetAmmunition()->BulletAmmo();
    StartAbility();
    dart->ForceFireShot();
    EXPECT_THAT(angles, ElementsAre(FloatNear(-7.5f, 0.1f), FloatNear(-2.5f, 0.1f), FloatNear(2.5f, 0.1f),
                                    FloatNear(7.5f, 0.1f)));
    EXPECT_EQ(dart->GetAmmunition()->BulletAmmo(), rounds - 1);
}

TEST_F(Abilities, ABurstCostsOneRoundAndTheNextOneWaits) {
    Ref<Weapon> nail = TakeCounting("nail");
    while (nail->GetAmmunition()->BulletAmmo() > 1) nail->GetAmmunition()->RemoveBullet();
    StartAbility();
    EXPECT_EQ(nail->GetAmmunition()->BulletAmmo(), 3);
    for (int i = 0; i < 40; i++) {  // the player fires all the time
        nail->InputHandler()->OnFire.Raise();
        host.Frame();
    }
    ASSERT_EQ(times.size(), 3);
    EXPECT_NEAR(times[1] - times[0], 0.05, 0.01);
    EXPECT_NEAR(times[2] - times[1], 0.05, 0.01);
    EXPECT_EQ(nail->GetAmmunition()->BulletAmmo(), 2);
    for (int i = 0; i < 20; i++) {
        nail->InputHandler()->OnFire.Raise();
        host.Frame();
    }
    ASSERT_GE(times.size(), 4);
    EXPECT_NEAR(times[3] - times[2], 0.25, 0.02);
}

TEST_F(Abilities, AutoAimHitsWhatFlies) {
    Take("carbine")->ForceAiming();
    Gun()->RotateAt({0, 4}, 100);  // wherever it looked before
    StartAbility();
    std::vector<Ref<Box>> boxes{Throw({0, 3}, {2, 3}), Throw({3, 0}, {-3, 6}), Throw({5, 2}, {0, 4})};
    std::vector<size_t> hits;
    BoxSpawnManager::onBoxDestroyed.Add(Always([&](Ref<Box> box) {
        if (box->DestroyReason() != BoxDestroyReason::ProjectileCollision) return;
        hits.push_back(static_cast<size_t>(std::find(boxes.begin(), boxes.end(), box) - boxes.begin()));
    }));
    host.Run(1.5);
    EXPECT_THAT(hits, UnorderedElementsAre(0, 1, 2));
}

TEST_F(Abilities, PiercingEndsWithTheProjectileNotWithTheAbility) {
    auto hitsOfOneShot = [&] {
        Vec2 muzzle = Gun()->ShotPoint()->Position();
        std::vector<Ref<Box>> row{Throw(muzzle + Vec2{2, 0}), Throw(muzzle + Vec2{4, 0}), Throw(muzzle + Vec2{6, 0})};
        for (Ref<Box> box : row) box->PhysicsBody()->SetGravityScale(0);
        Gun()->ForceFireShot();
        host.Run(0.5);
        return std::count_if(row.begin(), row.end(), [](Ref<Box> box) { return box->IsRemoved(); });
    };
    for (const char* name : {"rifle", "ghost"}) {
        SCOPED_TRACE(name);
        Take(name);
        EXPECT_EQ(hitsOfOneShot(), 1);
        StartAbility();
        EXPECT_EQ(hitsOfOneShot(), 3);
    }
}

/// Whatever it changes for everybody is as before when it ends, and one that doesn't run changes nothing by going.
TEST_F(Abilities, LeaveNothingBehind) {
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    boxes->BoxSizeMultiplier = 2;  // as the player likes them
    struct Case {
        std::string weapon;
        std::function<bool()> isOn;
    };
    const Case cases[] = {
        {"pixel_bow", [&] { return boxes->BoxSize() != 2; }},
        {"marksman",
         [&] {
             return boxes->GetRandomBox().first->Type() == BoxType::Gold &&
                    boxes->GetRandomBox().first->Type() == BoxType::Gold &&
                    boxes->GetRandomBox().first->Type() == BoxType::Gold;
         }},
        {"rifle", [] { return bool(Box::ForceDestroyArmoredBoxes); }},
        {"bouncer", [] { return bool(RicochetAbility::RicochetEnabled); }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.weapon);
        Take(each.weapon);
        EXPECT_FALSE(each.isOn());
        StartAbility();
        EXPECT_TRUE(each.isOn());
        Take("pistol");
        EXPECT_FALSE(each.isOn());
    }
    EXPECT_EQ(boxes->BoxSizeMultiplier, 2);
}

/// As in the playground, where several run at once.
TEST_F(Abilities, WhatTwoWantLastsUntilBothHaveGone) {
    Wanted<float> size;
    Ref<Object> first = engine::World::Create("first"), second = engine::World::Create("second");
    size.Add(first.Get(), 1.5f);
    size.Add(second.Get(), 2);
    EXPECT_EQ(size.Or(1), 2);
    Destroy(second);
    host.Frame();
    EXPECT_EQ(size.Or(1), 1.5f);
    size.Remove(first.Get());
    EXPECT_EQ(size.Or(1), 1);
}

TEST_F(Abilities, ChargeSurvivesAPowerUpButNotTheRound) {
    Take("lever");
    Gun()->AbilityHandler()->IncreaseCharge(4);
    Take("minigun");
    Take("lever");
    EXPECT_EQ(Gun()->AbilityHandler()->AbilityCharge(), 4);
    Ref<WeaponAbilityHandler> leaving = Gun()->AbilityHandler();
    Ref<WeaponData> powerup = Content::Find<WeaponData>("catalogue/weapons/minigun#minigun");
    WeaponManager::Instance()->WillSwitchWeapon(powerup->GetDefaultWeaponCustomization());
    leaving->IncreaseCharge(1000);  // it would start, end at once and be lost
    host.Run(1.5);
    EXPECT_EQ(Take("lever")->AbilityHandler()->AbilityCharge(), 1004);
    StartAbility();
    EXPECT_TRUE(Gun()->AbilityHandler()->AbilityActive());
    engine::Scenes::Load("ClassicGameMode");
    host.Run(5);
    EXPECT_EQ(Take("lever")->AbilityHandler()->AbilityCharge(), 0);
}

/// While things cross the picture, or something jumps from box to box instead of the weapon, no missed box costs a
/// life.
TEST_F(Abilities, SomeClearTheAirForThePlayer) {
    int faults = Log::FaultCount();
    for (const char* name : {"crybaby", "pelican", "glove", "knocker", "slipper", "hedgehog", "pumpkin"}) {
        SCOPED_TRACE(name);
        Take(name);
        StartAbility();
        int lives = LivesManager::Instance()->CurrentLives();
        Ref<Box> missed = Throw({0, -4}, {0, -9});
        std::vector<Ref<Box>> boxes;
        for (Ref<BoxSpawner> each : BoxSpawnManager::Instance()->Spawner()) {
            boxes.push_back(Throw({each->object->Position().x, 0}));
            boxes.back()->PhysicsBody()->SetGravityScale(0);
        }
        host.Run(4);
        EXPECT_TRUE(missed->IsRemoved());
        EXPECT_EQ(LivesManager::Instance()->CurrentLives(), lives);
        EXPECT_GE(std::count_if(boxes.begin(), boxes.end(), [](Ref<Box> box) { return box->IsRemoved(); }), 2);
        BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    }
    EXPECT_EQ(Log::FaultCount(), faults);
}

/// Nothing of it is to be seen or fires meanwhile, not even a round that is won.
TEST_F(Abilities, WhatStrikesReplacesItsWeapon) {
    Ref<Weapon> glove = Take("glove");
    glove->GetAmmunition()->RemoveBullet();
    host.Run(0.5);
    auto isSeen = [&] { return glove->object->Tint().a > 0; };  // with all that hangs on it
    EXPECT_TRUE(isSeen());
    StartAbility();
    glove->GetAmmunition()->AddBullet(1);
    glove->SetAutoFireEnabled(true);
    host.Run(1);
    EXPECT_FALSE(isSeen());
    EXPECT_TRUE(glove->CanShoot());
    glove->SetAutoFireEnabled(false);
    for (int i = 0; i < 5000 && glove->AbilityHandler()->AbilityActive(); i++) host.Frame();
    host.Run(0.1);
    EXPECT_TRUE(isSeen());
}

/// What a dancer's pearl has left behind does nothing before.
TEST_F(Abilities, AMineFieldArmsWhatIsThere) {
    Ref<Weapon> encore = Take("encore");
    auto hang = [&] {
        Ref<Box> box = Throw(encore->ShotPoint()->Position() + Vec2{4, 0});
        box->PhysicsBody()->SetGravityScale(0);
        return box;
    };
    hang();
    encore->ForceFireShot();
    host.Run(1);
    Ref<Box> second = hang();
    host.Run(0.5);
    EXPECT_FALSE(second->IsRemoved());
    BoxSpawnManager::Instance()->RemoveBox(second);
    StartAbility();
    Ref<Box> third = hang();
    host.Run(0.5);
    EXPECT_TRUE(third->IsRemoved());
}

TEST_F(Abilities, SlowMotionFollowsTheAim) {
    Take("tank");
    StartAbility();
    auto isSlow = [&] {
        host.Run(0.3);
        return SlowmotionManager::IsActive() && Camera::Main()->size < CameraZoom::Instance()->InitialCameraSize();
    };
    EXPECT_FALSE(isSlow());
    Input::FingerDown(1, {700, 300});
    EXPECT_TRUE(isSlow());
    Input::FingerUp(1);
    EXPECT_FALSE(isSlow());
    Input::FingerDown(1, {700, 300});
    EXPECT_TRUE(isSlow());
    SlowmotionManager::Instance()->StartSlowmotion(0.2f);
    GameManager::Instance()->GameOver(GameManager::GameOverReason::Lives);
    host.Run(0.3);
    EXPECT_TRUE(SlowmotionManager::IsActive()) << "a lost round goes on slowly, whatever ends meanwhile";
    GameManager::Instance()->GameRespawn();
    EXPECT_FALSE(SlowmotionManager::IsActive());
}

}  // namespace
}  // namespace Zandrel
