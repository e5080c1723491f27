#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Renderer.h"
#include "engine/SoundDevice.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/ClonePearlBullet.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/PowerupEvolution.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

/// Shots straight ahead at boxes that hang in the air.
struct Shots : Round {
    std::vector<Ref<Box>> broken;
    std::vector<bool> misses;  // whether they broke the combo

    Shots() {
        BoxSpawnManager::onBoxDestroyed.Add(Always([this](Ref<Box> box) { broken.push_back(box); }));
        BulletManager::onProjectileMissed.Add(Always([this](bool resetsCombo) { misses.push_back(resetsCombo); }));
    }

    void Take(const std::string& name, bool evolved = false) {
        Ref<WeaponData> weapon = Content::Find<WeaponData>("catalogue/weapons/" + name + "#" + name);
        if (evolved) weapon->SaveAbilityAsUnlocked();
        Round::Take(name);
        broken.clear();
    }
    static Ref<Box> Hang(Vec2 fromMuzzle, BoxType type = BoxType::Default) {
        Ref<Box> box = BoxSpawnManager::Instance()->SpawnBox(type, Gun()->ShotPoint()->Position() + fromMuzzle, {}, 1);
        box->PhysicsBody()->SetGravityScale(0);
        return box;
    }
    void Fire(double seconds = 1) {
        Gun()->ForceFireShot();
        host.Run(seconds);
    }
};

TEST_F(Shots, WhatFallsWithOneShot) {
    struct Case {
        const char* weapon;
        bool evolved;
        std::vector<Vec2> boxes;     // from the muzzle
        std::vector<size_t> fallen;  // in any order
    };
    const Case cases[] = {
        {"pistol", false, {{3, 0}, {5, 0}}, {0}},
        {"ghost", false, {{3, 0}, {5, 0}}, {0}},
        {"bazooka", false, {{5, 0}, {5, 1.8f}, {5, 3.6f}}, {0, 1}},  // a radius of 2.2
        {"rocket", true, {{5, 0}, {5, 2.9f}}, {0, 1}},               // a larger one
        {"freeze", false, {{5, 0}, {5, 2.5f}}, {0}},
        {"freeze", true, {{5, 0}, {5, 2.5f}, {7.5f, 2.5f}, {6.1f, 3}}, {0, 1, 2}},  // splinters fly every 45 degrees
        {"laser", false, {{-2, 0}, {3, 0}, {6, 0}}, {1, 2}},
        {"laser", true, {{-2, 0}, {3, 0}}, {0, 1}},  // it comes back
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(std::string(each.weapon) + (each.evolved ? ", evolved" : ""));
        Take(each.weapon, each.evolved);
        std::vector<Ref<Box>> boxes, expected;
        for (Vec2 place : each.boxes) boxes.push_back(Hang(place));
        for (size_t index : each.fallen) expected.push_back(boxes[index]);
        Fire();
        EXPECT_THAT(broken, testing::UnorderedElementsAreArray(expected));
        for (Ref<Box> box : boxes) BoxSpawnManager::Instance()->RemoveBox(box);
    }
}

TEST_F(Shots, AVolleyFollowsItsFirstRocketForOneRound) {
    Take("bazooka", true);
    std::vector<double> times;
    std::vector<float> angles;
    Gun().As<WeaponDefault>()->onBulletCreated.Add(Always([&](Ref<Bullet> rocket) {
        times.push_back(Clock::Now());
        angles.push_back(rocket->object->Angle());
    }));
    int rounds = Gun()->GetAmmunition()->BulletAmmo();
    Gun()->ForceFireShot();
    Gun()->RotateOnAim()->SetAngle(40);
    host.Run(1);
    ASSERT_EQ(times.size(), 3);
    EXPECT_NEAR(times[1] - times[0], 0.16, 0.02);
    EXPECT_NEAR(times[2] - times[0], 0.32, 0.02);
    EXPECT_THAT(angles, Each(FloatNear(0, 0.1f)));
    EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), rounds - 1);
}

/// Flash, recoil, shake, sound and projectile: all in the frame of the shot.
TEST_F(Shots, AShotIsFeltInItsFrame) {
    SoundDevice::Begin(true);
    for (const std::string name : {"pistol", "revolver", "shotgun", "cannon", "lever", "goose"}) {
        SCOPED_TRACE(name);
        Take(name);
        Vec2 eye = Camera::Main()->object->Position();
        host.Run(1);
        Ref<Bullet> shot;
        Gun().As<WeaponDefault>()->onBulletCreated.Add(Always([&](Ref<Bullet> created) { shot = created; }));
        auto sounds = [] {
            std::vector<Ref<AudioSource>> all = World::FindAll<AudioSource>();
            return std::count_if(all.begin(), all.end(), [](auto& source) { return source->IsPlaying(); });
        };
        auto before = sounds();
        After(Gun().Get(), 0, [] { Gun()->ForceFireShot(); });
        host.Frame();
        ASSERT_TRUE(shot);
        EXPECT_LT((shot->object->Position() - Gun()->ShotPoint()->Position()).Length(), 0.3f);
        EXPECT_TRUE(Gun()->ShotPoint()->FindInChildren<ParticleEffect>()->IsPlaying());
        EXPECT_LT(Gun()->GetAnimator()->object->GetPose(PosedBy::Clip).place.x, 0);
        EXPECT_NE(Camera::Main()->object->Position(), eye);
        EXPECT_GT(sounds(), before);
    }
    SoundDevice::End();
}

/// A box that is hit stands still, white and squashed, then it bursts and pays.
TEST_F(Shots, AHitIsFeltInItsFrame) {
    Take("pistol");
    Ref<Box> box = Hang({2, 0});
    box->PhysicsBody()->SetSpin(90);
    int score = ScoreManager::GetIngameScore();
    Gun()->ForceFireShot();
    auto look = [&] { return box->object->GetPose(PosedBy::Touch); };
    for (int i = 0; i < 60 && look() == Pose(); i++) host.Frame();
    EXPECT_GT(look().colour.r, 1);
    EXPECT_GT(look().scale.x, look().scale.y);
    EXPECT_EQ(box->PhysicsBody()->Velocity(), Vec2());
    EXPECT_THAT(broken, IsEmpty());
    host.Run(0.06);
    EXPECT_THAT(broken, ElementsAre(box));
    EXPECT_GT(ScoreManager::GetIngameScore(), score);
    ASSERT_EQ(Hang({2, 0}), box);  // used again
    EXPECT_EQ(look(), Pose());
}

/// Nothing more comes out of an empty magazine, but what still flies may hit and bring a round back.
TEST_F(Shots, TheRoundEndsWithTheLastProjectile) {
    for (const std::string name : {"pistol", "shotgun", "axe", "bow", "paintball", "electric"}) {
        SCOPED_TRACE(name);
        Take(name);
        Gun()->GetAmmunition()->SetBulletLimit(1);
        Hang({4, 0});
        Fire(2);
        EXPECT_TRUE(GameManager::GameRunning) << "its hit has brought one back";
        EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), 1);

        Gun()->ForceFireShot();
        EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), 0);
        for (int i = 0; i < 400 && Bullet::AnyInPlay(Gun()); i++) {
            ASSERT_TRUE(GameManager::GameRunning) << "after " << i << " frames";
            if (i % 12 == 6) Gun()->ForceFireShot();  // as letting go does; that doesn't prolong the round
            host.Frame();
        }
        EXPECT_FALSE(GameManager::GameRunning);
        EXPECT_EQ(GameManager::gameOverReason, GameManager::GameOverReason::Ammunition);
        host.Run(1.5);
        DisplayManager::Instance()->RemoveAllPopups();  // with the offer of a second chance
        GameManager::Instance()->GameRespawn();
    }
}

/// The next arrow lies on the string while the last one flies. Letting go of it isn't the end.
TEST_F(Shots, AnArrowThatIsLaidDownEndsNothing) {
    Take("bow");
    Gun()->GetAmmunition()->SetBulletLimit(1);
    Input::FingerDown(1, {static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2});
    host.Run(0.3);
    Gun()->ForceFireShot();
    host.Run(Gun()->CurrentLevelWeaponStats().FireRate());
    Input::FingerUp(1);
    host.Frame();
    ASSERT_TRUE(Bullet::AnyInPlay(Gun()));
    EXPECT_TRUE(GameManager::GameRunning);
}

TEST_F(Shots, ATemporaryWeaponEndsItselfAndNotTheRound) {
    Ref<WeaponCustomization> own = WeaponManager::Instance()->DefaultWeaponCustomization();
    for (const std::string name : {"bazooka", "twins", "laser"}) {
        SCOPED_TRACE(name);
        Take(name);
        ASSERT_TRUE(PowerupManager::IsPowerupActive());
        Ref<Ammunition> magazine = Gun()->GetAmmunition();
        while (magazine && magazine->HasAmmo()) Fire(0.5);
        host.Run(4);
        EXPECT_FALSE(PowerupManager::IsPowerupActive());
        EXPECT_EQ(WeaponManager::Instance()->ActiveWeaponCustomization(), own);
        EXPECT_TRUE(GameManager::GameRunning);
    }
}

/// The others of a shot that has hit don't break the combo, nor does a shade; a beam misses once, however often it
/// looks.
TEST_F(Shots, MissesOfOneShot) {
    Take("shotgun");
    Hang({1, 0});
    Fire();
    EXPECT_THAT(misses, Each(false));
    misses.clear();
    Fire();
    EXPECT_THAT(misses, testing::Contains(true));

    Take("ghost");
    misses.clear();
    Hang({3, 0});
    Fire();
    EXPECT_THAT(misses, ElementsAre(false));

    Take("laser");
    misses.clear();
    Fire();
    EXPECT_THAT(misses, ElementsAre(true));
    Hang({3, 0});
    Fire();
    EXPECT_THAT(misses, ElementsAre(true));
}

TEST_F(Shots, ABouncingBallLeavesAfterItsLastEdge) {
    Take("bouncer");
    Gun().As<WeaponDefault>()->UseAlternativeBullet();
    Ref<Bullet> ball;
    Gun().As<WeaponDefault>()->onBulletCreated.Add(Always([&](Ref<Bullet> created) { ball = created; }));
    Gun()->ForceFireShot();
    int turns = 0;
    for (float speed = 1; ball->object->IsActive(); host.Frame()) {
        float now = ball->object->Find<Body>()->Velocity().x;
        if (now * speed < 0) turns++;
        speed = now;
        ASSERT_LE(turns, 4);
    }
    EXPECT_EQ(turns, 4);
}

/// A hammer takes its time, but only on boxes that end with one hit.
TEST_F(Shots, WhatAHitLeavesOnABox) {
    struct Case {
        BoxType type;
        bool waits;
    };
    for (Case each : {Case{BoxType::Default, true}, Case{BoxType::Gold, true}, Case{BoxType::Explosion, false}}) {
        SCOPED_TRACE(static_cast<int>(each.type));
        Take("knocker");
        Ref<Box> box = Hang({3, 0}, each.type);
        Fire(0.8);
        EXPECT_EQ(broken.empty(), each.waits);
        host.Run(1);
        EXPECT_THAT(broken, testing::Contains(box));
    }
}

/// The box may go first. It is used again, without the hammer.
TEST_F(Shots, AHammerGoesWithItsBox) {
    Take("knocker");
    Ref<Box> box = Hang({3, 0});
    Fire(0.5);
    ASSERT_TRUE(box->object->FindInChildren<IBoxDestroyHandler>());
    BoxSpawnManager::Instance()->RemoveBox(box);
    host.Run(0.1);
    broken.clear();
    ASSERT_EQ(Hang({3, 2}), box);
    EXPECT_FALSE(box->object->FindInChildren<IBoxDestroyHandler>(true));
    host.Run(2);
    EXPECT_THAT(broken, IsEmpty());
}

/// What abilities throw breaks armoured boxes at once, and takes black ones away for nothing.
TEST_F(Shots, WhatAbilitiesThrow) {
    Take("pistol");
    Ref<AbilityEffect> egg = Content::Template("templates/shots/falling-egg")->Find<AbilityEffect>();
    ThrownPool eggs(egg, 1, 4);
    Ref<Box> armoured = Hang({3, 0}), black = Hang({3, 3}, BoxType::GameOver);
    armoured->SetArmorMode(BoxArmorMode::ForceArmor);
    armoured->ApplyArmorCheck();
    ASSERT_TRUE(armoured->IsArmored());
    for (Ref<Box> box : {armoured, black}) eggs.Throw(box->object->Position() + Vec2{-2, 0}, {10, 0});
    host.Run(0.5);
    EXPECT_THAT(broken, testing::UnorderedElementsAre(armoured, black));
    EXPECT_TRUE(GameManager::IsPlaying());
}

TEST_F(Shots, AnEvolvedPowerupSurvivesAllMistakesButItsLast) {
    Take("bazooka", true);
    Ref<PowerupEvolution> evolution = Gun()->object->Find<PowerupEvolution>();
    ASSERT_TRUE(Gun().As<IEvolvable>()->HasEvolved());
    int told = 0;
    IPowerupLives::onPowerupLifeConsumed.Add(Always([&] { told++; }));
    for (int left = evolution->EvolvedPowerupLives() - 1; left >= 0; left--) {
        EXPECT_EQ(evolution->TryConsumePowerupLife(), left > 0) << left;
    }
    EXPECT_EQ(told, evolution->EvolvedPowerupLives());
    EXPECT_FALSE(evolution->TryConsumePowerupLife());
}

}  // namespace
}  // namespace Zandrel
