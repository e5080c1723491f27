#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Renderer.h"
#include "engine/SoundDevice.h"
#include "game/foundation/popups/BackgroundDarkener.h"
#include "game/round/BoxManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/ContinuousWeapon.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"
#include "game/round/weapons/guns/Minigun.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Weapons whose shot isn't just a projectile.
struct SpecialWeapons : Round {
    std::vector<Ref<Box>> broken;
    std::vector<double> brokenAt;
    std::vector<bool> misses;  // whether they broke the combo

    SpecialWeapons() {
        BoxSpawnManager::onBoxDestroyed.Add(Always([this](Ref<Box> box) {
            broken.push_back(box);
            brokenAt.push_back(Clock::Now());
        }));
        BulletManager::onProjectileMissed.Add(Always([this](bool resetsCombo) { misses.push_back(resetsCombo); }));
    }
    static Ref<Box> Hang(Vec2 fromMuzzle) {
        Ref<Box> box = Throw(Gun()->ShotPoint()->Position() + fromMuzzle);
        box->PhysicsBody()->SetGravityScale(0);
        return box;
    }
    void Aim() {
        Input::FingerDown(1, {static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2});
        host.Run(0.3);
    }
    void RunUntil(const std::function<bool()>& condition) {
        for (int i = 0; i < 600 && !condition(); i++) host.Frame();
        EXPECT_TRUE(condition());
    }
};

/// They fly out, and are back with the first hit or from the edge; meanwhile they neither fire nor turn.
TEST_F(SpecialWeapons, SomeThrowThemselves) {
    for (const char* name : {"glove", "hedgehog", "bumper"}) {
        SCOPED_TRACE(name);
        Take(name);
        Vec2 home = Gun()->object->Position();
        int rounds = Gun()->GetAmmunition()->BulletAmmo();
        bool costsRounds = std::string(name) != "bumper";
        misses.clear();
        broken.clear();

        Gun()->ForceFireShot();
        host.Run(0.1);
        Gun()->ForceFireShot();  // too early
        EXPECT_THAT(misses, IsEmpty());
        host.Run(1.5);
        EXPECT_THAT(misses, costsRounds ? testing::Matcher<std::vector<bool>>(ElementsAre(true)) : IsEmpty());
        EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), costsRounds ? rounds - 1 : rounds);
        EXPECT_LT((Gun()->object->Position() - home).Length(), 0.01f);

        misses.clear();
        Ref<Box> box = Hang({3, 0});
        Gun()->ForceFireShot();
        host.Run(1.5);
        EXPECT_THAT(broken, ElementsAre(box));
        EXPECT_THAT(misses, IsEmpty());
        EXPECT_LT((Gun()->object->Position() - home).Length(), 0.01f);

        if (!costsRounds) continue;
        TurnTo(GameManager::Orientation::Right);  // as the lesson does, on a new device with the player's own weapon
        Gun()->ForceFireShot();
        host.Run(1.5);
        EXPECT_LT((Gun()->object->Position() - Vec2{-home.x, home.y}).Length(), 0.01f);
        TurnTo(GameManager::Orientation::Left);
    }
}

TEST_F(SpecialWeapons, AShotPullsTheGloveBackFirst) {
    Take("glove");
    Hang({1.5f, 0});
    Gun()->ForceFireShot();
    RunUntil([&] { return !broken.empty(); });
    int rounds = Gun()->GetAmmunition()->BulletAmmo();
    Gun()->ForceFireShot();
    host.Run(1.5);
    EXPECT_EQ(Gun()->GetAmmunition()->BulletAmmo(), rounds - 1);
    EXPECT_THAT(misses, ElementsAre(true));  // only the second one
}

/// After so many boxes Bruno rushes from wall to wall, with cousins if he has evolved, and no box costs a life.
TEST_F(SpecialWeapons, BrunoAndHisFamily) {
    Take("bumper_family");
    Gun().As<IEvolvable>()->Evolve();
    Ref<ProtectionManager> protection = BoxManager::Instance()->GetProtectionManager();
    for (int i = 0; i < 5; i++) Hang({2 + 1.5f * static_cast<float>(i), 0});
    Gun()->ForceFireShot();
    RunUntil([] { return World::FindAll<Weapon>().size() == 3; });
    EXPECT_TRUE(protection->ProtectionActive());
    RunUntil([&] { return !protection->ProtectionActive(); });
    host.Run(0.1);
    EXPECT_EQ(World::FindAll<Weapon>(true).size(), 1);
}

/// He once stayed where he was, unable to shoot or to lose.
TEST_F(SpecialWeapons, BrunoAlsoRushesOffWhenTheLastBoxComesToHim) {
    Take("bumper_family");
    Ref<ProtectionManager> protection = BoxManager::Instance()->GetProtectionManager();
    for (int i = 0; i < 5; i++) Throw(Gun()->object->Position());
    RunUntil([&] { return protection->ProtectionActive(); });
    RunUntil([&] { return !protection->ProtectionActive(); });
    EXPECT_TRUE(Gun()->CanShoot());
}

TEST_F(SpecialWeapons, LightningJumpsFromBoxToBox) {
    struct Case {
        const char* weapon;
        bool ability;
        size_t fallen;
    };
    auto backdrop = [] { return World::Find<BackgroundDarkener>()->object->FindAllInChildren<Image>(); };
    for (Case each : {Case{"chain", false, 4}, Case{"electric", false, 1}, Case{"electric", true, 4}}) {
        SCOPED_TRACE(std::string(each.weapon) + (each.ability ? " with its ability" : ""));
        Take(each.weapon);
        if (each.ability) {
            StartAbility();
        } else if (Gun()->AbilityHandler()) {
            Destroy(Gun()->AbilityHandler());  // as for who hasn't unlocked it
        }
        host.Run(0.1);
        int rounds = Gun()->GetAmmunition()->BulletAmmo();
        Hang({3, 0}), Hang({6, 3}), Hang({4, 4}), Hang({7, -2});
        brokenAt.clear();
        size_t light = backdrop().size();
        Gun()->ForceFireShot();
        EXPECT_EQ(backdrop().size() > light, each.fallen > 1) << "dark while it jumps";
        host.Run(2);
        ASSERT_EQ(brokenAt.size(), each.fallen);
        for (size_t i = 1; i < each.fallen; i++)
            EXPECT_GT(brokenAt[i], brokenAt[i - 1] + 0.05) << "one after the other";
        EXPECT_GE(Gun()->GetAmmunition()->BulletAmmo(), rounds - 1);
        BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    }
}

/// Where the last bolt has found nothing more, strikes come down: one for each thrower of boxes.
TEST_F(SpecialWeapons, AnEvolvedChainEndsInAThunderstorm) {
    Take("chain");
    Gun().As<IEvolvable>()->Evolve();
    Hang({3, 0});
    Gun()->ForceFireShot();
    RunUntil([&] { return !World::FindAll<AbilityEffect>().empty(); });
    std::vector<float> strikes, throwers;
    for (Ref<AbilityEffect> strike : World::FindAll<AbilityEffect>()) strikes.push_back(strike->object->Position().x);
    for (Ref<BoxSpawner> each : BoxSpawnManager::Instance()->Spawner()) throwers.push_back(each->object->Position().x);
    EXPECT_THAT(strikes, testing::UnorderedElementsAreArray(throwers));
}

TEST_F(SpecialWeapons, BothMinigunsStayInsideAWindowThatChangesItsShape) {
    Take("minigun");
    Gun().As<IEvolvable>()->Evolve();
    host.Run(1);
    int width = Renderer::Width(), height = Renderer::Height();
    for (auto [narrow, high] : {std::pair(1280, 800), {1280, 850}, {1024, 768}, {1280, 1024}}) {
        Renderer::Resize(narrow, high);
        host.Run(0.1);
        for (Ref<Minigun> each : World::FindAll<Minigun>())
            EXPECT_LT(std::abs(each->object->Position().x) + 1, Camera::Main()->size * Camera::Main()->Aspect())
                << narrow << "x" << high;
    }
    Renderer::Resize(width, height);
}

/// As in the playground, where the player may choose the other side while both are out.
TEST_F(SpecialWeapons, BothMinigunsChangeSides) {
    Take("minigun");
    Gun().As<IEvolvable>()->Evolve();
    host.Run(1);
    GameManager::orientation = GameManager::Orientation::Right;
    Gun()->UpdateOriginPosition(Gun()->object->Position() * Vec2{-1, 1});
    Gun()->RefreshOrientation();
    for (Ref<Minigun> each : World::FindAll<Minigun>()) {
        EXPECT_LT(each->object->Position().x * each->ShotPoint()->Right().x, 0) << "points into the picture";
        EXPECT_LT(each->object->Scale().y, 0) << "with its top up";
    }
    GameManager::orientation = GameManager::Orientation::Left;
}

TEST_F(SpecialWeapons, AMinigunWhirlsUpFirst) {
    Take("minigun");
    Gun().As<IEvolvable>()->Evolve();
    host.Run(1);
    std::vector<Ref<Minigun>> both = World::FindAll<Minigun>();
    ASSERT_EQ(both.size(), 2);
    int shots = 0;
    for (Ref<Minigun> each : both) each->onBulletCreated.Add(Always([&](Ref<Bullet>) { shots++; }));

    Input::FingerDown(1, {700, 300});
    host.Run(0.2);
    Input::FingerUp(1);
    host.Run(0.5);
    EXPECT_EQ(shots, 0) << "a tap is too short";

    Input::FingerDown(1, {700, 300});
    host.Run(1);
    EXPECT_GT(shots, 10);
    EXPECT_NEAR(both[0]->RotateOnAim()->Angle() + both[1]->RotateOnAim()->Angle(), 180, 0.5) << "the twin aims with it";
    GameManager::Instance()->GamePauseWithPauseScreen();
    host.Frame();
    EXPECT_FALSE(both[0]->Shooting() || both[1]->Shooting());
    GameManager::Instance()->GameResume();
    host.Run(5);
    EXPECT_TRUE(both[0]->Shooting()) << "the finger never left the screen";
}

TEST_F(SpecialWeapons, AMinigunThatWasPausedIsSilent) {
    SoundDevice::Begin(true);
    Take("minigun");
    Input::FingerDown(1, {700, 300});
    host.Run(1);
    EXPECT_THAT(Loudspeaker::Heard(), testing::HasSubstr("minigun_loop"));
    GameManager::Instance()->GamePauseWithPauseScreen();
    host.Frame();
    Input::FingerUp(1);
    host.Frame();
    GameManager::Instance()->GameResume();
    host.Run(0.5);
    EXPECT_THAT(Loudspeaker::Heard(), testing::Not(testing::HasSubstr("minigun_loop")));
    SoundDevice::End();
}

TEST_F(SpecialWeapons, AFlamethrowerIsHeardGoingOutInEveryPause) {
    Take("flame");
    int stops = 0;
    Gun().As<ContinuousWeapon>()->onStopRunning.Add(Always([&] { stops++; }));
    for (bool burns : {false, true}) {
        if (burns) Aim();
        stops = 0;
        GameManager::Instance()->GamePauseWithPauseScreen();
        EXPECT_EQ(stops, 1) << (burns ? "burning" : "with its pilot flame only");
        GameManager::Instance()->GameResume();
        host.Run(5);
    }
}

TEST_F(SpecialWeapons, ABowIsReadyAgainJustBeforeItMayShoot) {
    for (const char* name : {"bow", "pixel_bow"}) {
        SCOPED_TRACE(name);
        Take(name);
        Aim();
        float pace = Gun()->CurrentLevelWeaponStats().FireRate();
        auto nocked = [] { return Gun()->CanShoot(); };
        EXPECT_TRUE(nocked());
        Camera::Main()->size *= 0.8f;
        host.Run(0.1);
        EXPECT_TRUE(nocked()) << "though a near camera doesn't show it";
        Camera::Main()->size /= 0.8f;
        Gun()->ForceFireShot();
        host.Run(pace * 0.9);
        EXPECT_FALSE(nocked());
        host.Run(pace * 0.2);
        EXPECT_TRUE(nocked());
        Input::FingerUp(1);
        host.Run(0.1);
        EXPECT_FALSE(nocked()) << "nobody aims";
    }
}

TEST_F(SpecialWeapons, TheSnailLooksWithBothEyesInTurn) {
    Take("stare");
    std::vector<float> heights;
    for (int i = 0; i < 4; i++) {
        Gun()->ForceFireShot();
        heights.push_back(World::FindAll<LaserParticleBullet>().front()->object->Position().y -
                          Gun()->object->Position().y);
        host.Run(1.5);
    }
    EXPECT_THAT(heights, ElementsAre(testing::Gt(0), testing::Lt(0), testing::Gt(0), testing::Lt(0)));
}

}  // namespace
}  // namespace Zandrel
