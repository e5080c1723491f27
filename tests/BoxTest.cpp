#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/AudioSource.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/DataManager.h"
#include "game/round/BoxManager.h"
#include "game/round/CameraZoom.h"
#include "game/round/ComboCountManager.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/LivesManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxGameOver.h"
#include "game/round/weapons/PowerupManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

/// Every kind of box in a real round, shot with the first weapon, whose boxes count ten points.
struct Boxes : Loudspeaker, Round {
    int killsTold = 0;
    Ref<Box> lastGone;
    Boxes() {
        BoxSpawnManager::onBoxDestroyed.Add(Always([this](Ref<Box> box) { lastGone = box; }));
        Take("pistol");
        Box::onBoxDestroyed.Add(Always([this](BoxDestroyReason reason, BoxType) {
            if (reason == BoxDestroyReason::ProjectileCollision) killsTold++;
        }));
    }

    /// Hangs one in the air before the muzzle.
    Ref<Box> Bring(const std::string& name, float distance = 3) {
        Ref<BoxSpawnManager> manager = BoxSpawnManager::Instance();
        Ref<Box> box = manager->GetBoxFromPool(Content::Template("templates/boxes/" + name)->Find<Box>());
        box->object->SetPosition(Gun()->ShotPoint()->Position() + Gun()->ShotPoint()->Right() * distance);
        box->PhysicsBody()->SetGravityScale(0);
        manager->BoxSpawned(box);
        box->OnSpawned();
        host.Frame();
        return box;
    }
    /// Fires until the box is gone; returns how many shots that took.
    int Shoot(Ref<Box> box) {
        Vec2 place = box->object->Position();
        lastGone = {};  // by the end it may be in use again
        for (int shots = 1; shots < 40; shots++) {
            Gun()->ForceFireShot();
            host.Run(0.3);
            if (lastGone == box) return shots;
            box->object->SetPosition(place);
            box->PhysicsBody()->SetVelocity({});
        }
        return 0;
    }
    void ClearAir() {
        BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
        host.Run(1);
    }
    static const IngameStatsManager& Stats() { return *IngameStatsManager::Instance(); }
    static int Bullets() { return Gun()->GetAmmunition()->BulletAmmo(); }
    static const BoxStats& LevelOf(Ref<Box> box) {
        return box->CurrentBoxData()->GetBoxLevelable()->GetCurrentLevelData().stats;
    }
    static int Worth(Ref<Box> box) { return static_cast<int>(std::ceil(10 * LevelOf(box).ScoreFactor())); }
    static bool IsHeard(const std::string& sound) {
        std::vector<Ref<AudioSource>> all = World::FindAll<AudioSource>();
        return std::any_of(all.begin(), all.end(),
                           [&](auto& each) { return each->IsPlaying() && each->sound->Name() == sound; });
    }
    static int Lives() { return LivesManager::Instance()->CurrentLives(); }
};

auto Within(MinMaxInt range) { return testing::AllOf(testing::Ge(range.min), testing::Le(range.max)); }

TEST_F(Boxes, PayWhatTheirLevelSays) {
    const std::pair<const char*, const char*> kinds[]{
        {"default", "burst_wood"},  {"score", "burst_wood"}, {"gold", "reward_gold"}, {"special-xp", "reward_gold"},
        {"explosion", "explosion"}, {"ammo", "reward_ammo"}, {"slime", "slime_split"}};
    for (auto [name, sound] : kinds) {
        SCOPED_TRACE(name);
        int bullets = Bullets(), gold = Stats().TotalCollectedGold, score = ScoreManager::GetIngameScore(),
            kills = killsTold;
        float starXp = Stats().TotalCollectedSpecialXP, xp = Stats().TotalCollectedXP;
        Ref<Box> box = Bring(name);
        MinMaxInt reward = LevelOf(box).Reward(), nothing;
        EXPECT_EQ(Shoot(box), 1);
        EXPECT_TRUE(IsHeard(sound));
        EXPECT_EQ(ScoreManager::GetIngameScore() - score, Worth(box));
        EXPECT_THAT(Stats().TotalCollectedGold - gold, Within(box->Type() == BoxType::Gold ? reward : nothing));
        EXPECT_THAT(Stats().TotalCollectedSpecialXP - starXp,
                    Within(box->Type() == BoxType::SpecialXP ? reward : nothing));
        EXPECT_EQ(Stats().TotalCollectedXP - xp, 2);
        EXPECT_EQ(Bullets(), bullets);
        EXPECT_EQ(killsTold, kills + 1);
        EXPECT_EQ(Lives(), 3);
        ClearAir();
    }
}

TEST_F(Boxes, InArmourTakeOneHitMore) {
    for (bool piercing : {false, true}) {
        if (piercing) Box::ForceDestroyArmoredBoxes->Add(BoxManager::Instance().Get());
        int bullets = Bullets();
        Ref<Box> box = Bring("default");
        box->SetArmorMode(BoxArmorMode::ForceArmor);
        box->ApplyArmorCheck();
        EXPECT_TRUE(box->IsArmored());
        EXPECT_EQ(Shoot(box), piercing ? 1 : 2);
        EXPECT_EQ(Bullets(), bullets);
        EXPECT_FALSE(Bring("default")->IsArmored()) << "when it is used again";
        ClearAir();
    }
    Ref<Box> ammunition = Bring("ammo");
    ammunition->SetArmorMode(BoxArmorMode::ForceArmor);
    ammunition->ApplyArmorCheck();
    EXPECT_FALSE(ammunition->IsArmored());
}

TEST_F(Boxes, OfDoubledGoldLookItAlsoWhenTheirArmourIsOff) {
    DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(DoubleCurrencyManager::Currency::Gold, false);
    Ref<Box> box = Bring("gold");
    Ref<Picture> doubled = box->object->Find<Sprite>()->picture;
    box->SetArmorMode(BoxArmorMode::ForceArmor);
    box->ApplyArmorCheck();
    Gun()->ForceFireShot();
    host.Run(0.3);
    EXPECT_FALSE(box->IsArmored());
    EXPECT_EQ(box->object->Find<Sprite>()->picture, doubled);
}

/// The shield that the first miss raises forgives the others, until the air is empty.
TEST_F(Boxes, ThatFallCostOneLifeAWave) {
    Ref<ProtectionManager> shield = BoxManager::Instance()->GetProtectionManager();
    int died = 0;
    Box::onBoxDestroyed.Add(Always([&](BoxDestroyReason, BoxType) { died++; }));
    Ref<Box> last = Throw({0, 3});
    for (int i = 0; i < 2; i++) Throw({0, -7});
    host.Run(0.1);
    EXPECT_EQ(Lives(), 2);
    EXPECT_TRUE(shield->ProtectionActive());
    last->object->SetPosition({0, -7});
    host.Run(0.1);
    EXPECT_EQ(Lives(), 2);
    EXPECT_FALSE(shield->ProtectionActive());
    EXPECT_EQ(died, 0);
    Throw({0, -7});
    host.Run(0.1);
    EXPECT_EQ(Lives(), 1);
    EXPECT_FALSE(shield->ProtectionActive()) << "there was nothing left to protect";
}

TEST_F(Boxes, ThatFallWithAHammerOnThemCountAtOnce) {
    Take("knocker");
    Ref<Box> box = Bring("default");
    Gun()->ForceFireShot();
    host.Run(0.3);
    EXPECT_FALSE(box->IsRemoved());
    box->object->SetPosition({0, -7});
    host.Run(0.1);
    EXPECT_TRUE(box->IsRemoved());
    EXPECT_EQ(killsTold, 1);
    EXPECT_EQ(Lives(), 3);
}

TEST_F(Boxes, ThatAreBallsPayWithTheKickAndBurstAtTheEdge) {
    Ref<BoxCustomization> ball = Content::Find<BoxCustomization>("catalogue/boxes/default#default_football");
    ball->SaveAsUnlocked();
    ball->SaveAsSelected();
    Ref<Box> box = Bring("default");
    Gun()->ForceFireShot();
    while (ScoreManager::GetIngameScore() == 0) host.Frame();
    EXPECT_FALSE(box->IsRemoved());
    host.Run(1);
    EXPECT_TRUE(box->IsRemoved());
    EXPECT_EQ(ScoreManager::GetIngameScore(), 10);
    box = Bring("default");
    GameManager::Instance()->GameOver(GameManager::GameOverReason::Lives);
    Gun()->ForceFireShot();
    host.Run(2);
    EXPECT_TRUE(box->IsRemoved());
    EXPECT_EQ(ScoreManager::GetIngameScore(), 10) << "the round is over";
}

TEST_F(Boxes, OfAmmunitionFillTheMagazine) {
    while (Bullets() > 2) Gun()->GetAmmunition()->RemoveBullet();
    Shoot(Bring("ammo"));
    EXPECT_EQ(Bullets(), Gun()->GetAmmunition()->MaxBulletAmmo());
}

TEST_F(Boxes, ThatAreBlackCostALifeAndPayNothing) {
    EXPECT_EQ(Shoot(Bring("black")), 1);
    EXPECT_EQ(Lives(), 2);
    EXPECT_EQ(ScoreManager::GetIngameScore(), 0);
    EXPECT_EQ(killsTold, 0);
    Ref<Box> frozen = Bring("black");
    frozen.As<BoxGameOver>()->SetKillable(true);
    Shoot(frozen);
    EXPECT_EQ(Lives(), 2);
    BoxManager::Instance()->GetProtectionManager()->StartInfiniteProtection();
    Shoot(Bring("black"));
    EXPECT_EQ(Lives(), 2);
}

TEST_F(Boxes, ThatExplodeTakeTheOthersWithThem) {
    for (int i = 0; i < 3; i++) Throw({0, 3});
    Ref<Box> box = Bring("explosion");
    int worth = Worth(box) + 3 * 10;
    Shoot(box);
    host.Run(0.5);
    EXPECT_TRUE(BoxSpawnManager::Instance()->BoxesInAir().empty());
    EXPECT_EQ(ScoreManager::GetIngameScore(), worth);
    EXPECT_EQ(killsTold, 1);
}

TEST_F(Boxes, OfSlimeHoldTheWaveOpenUntilTheSmallOnesHaveGone) {
    Ref<BoxSpawnManager> manager = BoxSpawnManager::Instance();
    manager->PreventNextWave = false;
    int wave = manager->WaveCount();
    Shoot(Bring("slime"));
    ASSERT_EQ(manager->BoxesInAir().size(), 2);
    EXPECT_EQ(manager->WaveCount(), wave);
    for (Ref<Box> small : std::vector(manager->BoxesInAir())) {
        small->PhysicsBody()->SetGravityScale(0);
        small->object->SetPosition(Gun()->ShotPoint()->Position() + Vec2{3, 0});
        small->PhysicsBody()->SetVelocity({});
        EXPECT_EQ(Shoot(small), 1);
    }
    EXPECT_TRUE(manager->BoxesInAir().empty());
    host.Run(1);
    EXPECT_EQ(manager->WaveCount(), wave + 1);
}

TEST_F(Boxes, OfSlimeFallSlowlyAlsoAfterSlowMotion) {
    SlowmotionManager::Instance()->StartSlowmotion(9, 0.5f, false);
    Shoot(Bring("slime"));
    Ref<Body> little = BoxSpawnManager::Instance()->BoxesInAir().at(0)->PhysicsBody();
    float slowDamping = little->Damping();
    SlowmotionManager::Instance()->StopSlowmotion();
    EXPECT_LT(little->GravityScale(), 0.3);
    EXPECT_NEAR(little->Damping(), 2 * slowDamping, 1e-3);
    SlowmotionManager::Instance()->StartSlowmotion(9, 0.5f, false);
    EXPECT_NEAR(little->Damping(), slowDamping, 1e-3) << "it flies already";
}

TEST_F(Boxes, OfSlimeAreMissedAsSoonAsTheyHaveSunkOutOfThePicture) {
    Shoot(Bring("slime"));
    Ref<Box> little = BoxSpawnManager::Instance()->BoxesInAir().at(0);
    little->PhysicsBody()->SetVelocity({0, -1});
    little->object->SetPosition({0, -5.1f});
    CameraZoom::Instance()->Zoom(4.5f, 0.1f);
    host.Run(0.15);
    EXPECT_FALSE(little->IsRemoved()) << "who aims comes nearer only for a moment";
    little->object->SetPosition({0, -5.9f});
    host.Frame();
    EXPECT_TRUE(little->IsRemoved());
    EXPECT_EQ(Lives(), 2);
}

TEST_F(Boxes, OfEventsTakeSeveralHitsAndPayGold) {
    struct Case {
        const char* name;
        int hits;
        MinMaxInt gold;
    };
    for (const Case& each : {Case{"event", 5, {30, 45}}, Case{"bones", 5, {45, 70}}}) {
        SCOPED_TRACE(each.name);
        int bullets = Bullets(), gold = Stats().TotalCollectedGold;
        EXPECT_EQ(Shoot(Bring(each.name)), each.hits);
        EXPECT_EQ(Bullets(), bullets);
        EXPECT_THAT(Stats().TotalCollectedGold - gold, Within(each.gold));
    }
}

TEST_F(Boxes, ThatTeleportHopAwayFirst) {
    Ref<Box> box = Bring("teleport");
    Vec2 before = box->object->Position();
    int hits = Shoot(box);
    EXPECT_THAT(hits, Within({2, 3}));
    EXPECT_EQ(ScoreManager::GetIngameScore(), Worth(box));
    EXPECT_EQ(Bullets(), Gun()->GetAmmunition()->MaxBulletAmmo());
    box = Bring("teleport");
    Gun()->ForceFireShot();
    host.Run(0.2);
    EXPECT_GT(std::abs(box->object->Position().y - before.y), 1);
}

/// One that rises fast is held back, or it would leave the picture at the top.
TEST_F(Boxes, ThatTeleportWhileFrozenDontFlyOff) {
    Ref<Box> box = Bring("teleport");
    box->object->SetPosition({0, -4});
    box->PhysicsBody()->SetVelocity({0, 10});
    SlowmotionManager::Instance()->StartSlowmotion(1, 0.001f, false);
    box->HandleProjectileCollision(0);
    SlowmotionManager::Instance()->StopSlowmotion();
    EXPECT_LT(box->GetVelocity().y, 10);
}

/// Its last bullet ends only the power-up, and the combo is what it was.
TEST_F(Boxes, WithAPowerupLendTheirWeapon) {
    Ref<ComboCountManager> combo = World::FindAll<ComboCountManager>().front();
    for (int i = 0; i < 4; i++) Shoot(Bring("default"));
    int collected = DataManager::LoadInt(DataManagerKeys::TOTAL_POWERUPS_COLLECTED);
    Ref<Weapon> own = Gun();
    Shoot(Bring("powerup-sniper"));
    int before = combo->Combo();
    host.Run(1);
    EXPECT_TRUE(PowerupManager::IsPowerupActive());
    EXPECT_NE(Gun(), own);
    EXPECT_EQ(DataManager::LoadInt(DataManagerKeys::TOTAL_POWERUPS_COLLECTED), collected + 1);
    for (int i = 0; i < 30 && PowerupManager::IsPowerupActive(); i++) {
        Gun()->TryFireShot();  // at nothing
        host.Run(0.8);
    }
    host.Run(1);
    EXPECT_FALSE(PowerupManager::IsPowerupActiveDebounced());
    EXPECT_TRUE(GameManager::GameRunning);
    EXPECT_EQ(Gun()->GetWeaponCustomization()->GetWeaponData()->Path(), "catalogue/weapons/pistol#pistol");
    EXPECT_EQ(combo->Combo(), before);
}

TEST_F(Boxes, ThatCountDownPayTheSumInSlowMotion) {
    Ref<Box> box = Bring("countdown");
    int worth = Worth(box);
    Gun()->ForceFireShot();
    host.Run(0.3);
    EXPECT_TRUE(SlowmotionManager::IsActive());
    EXPECT_TRUE(PowerupManager::IsPowerupActive());
    EXPECT_EQ(ScoreManager::GetIngameScore(), 5);
    int hits = 1;
    for (; box && hits < 30; hits++) box->HandleProjectileCollision(0), host.Frame();
    EXPECT_THAT(hits, Within({16, 24}));
    EXPECT_EQ(ScoreManager::GetIngameScore(), 5 * hits + worth);
    host.Run(2);
    EXPECT_FALSE(SlowmotionManager::IsActive());
    EXPECT_FALSE(PowerupManager::IsPowerupActiveDebounced());
}

TEST_F(Boxes, ThatCountDownDontBeginAgainAfterTheirTime) {
    Ref<Box> box = Bring("countdown");
    box->HandleProjectileCollision(0);
    while (SlowmotionManager::IsActive()) host.Frame();
    box->HandleProjectileCollision(0);  // a shot that was on its way
    EXPECT_FALSE(SlowmotionManager::IsActive());
    EXPECT_EQ(Stats().TotalCollectedPowerups, 1);
}

TEST_F(Boxes, ThatCountDownDontBeginUnderTheLastShotOfALostRound) {
    Ref<Box> box = Bring("countdown");
    GameManager::Instance()->GameOver(GameManager::GameOverReason::Lives);
    Gun()->ForceFireShot();
    host.Run(0.5);
    EXPECT_FALSE(box);
    EXPECT_FALSE(PowerupManager::IsPowerupActive());
    EXPECT_EQ(ScoreManager::GetIngameScore(), 0);
}

}  // namespace
}  // namespace Zandrel
