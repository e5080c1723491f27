#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/AudioSource.h"
#include "engine/Canvas.h"
#include "engine/Sprites.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/popups/BackgroundDarkener.h"
#include "game/round/BoxManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/GravityManager.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/LivesManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/abilities/BulletAbilities.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"
#include "script/Script.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

/// The weapons of the catalogue change hands in the middle of what they do.
struct Arsenal : Round {
    static std::string NameOf(Ref<WeaponData> weapon) { return weapon->Path().substr(weapon->Path().find('#') + 1); }

    /// Runs its ability, or takes its stronger form.
    void Strengthen() {
        if (Gun()->AbilityHandler()) return StartAbility();
        if (Ref<IEvolvable> evolvable = Gun().As<IEvolvable>()) evolvable->Evolve();
        host.Run(0.2);
    }
    /// Aims and goes on firing.
    void HoldFire(double seconds) {
        Vec2 ahead{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
        Input::FingerDown(1, ahead);
        host.Run(0.3);
        for (int i = 0; i < seconds * 120; i++) {
            if (i % 12 == 0) Input::FingerDown(2, ahead);
            if (i % 12 == 6) Input::FingerUp(2);
            host.Frame();
        }
        Input::FingerUp(2);
    }

    /// Everything that the weapons of a round have in common, a line each.
    std::string Shared() {
        Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
        Ref<Camera> camera = Camera::Main();
        std::ostringstream all;
        auto line = [&](const char* name, auto value) { all << name << ": " << value << "\n"; };
        line("gravity", Physics::Gravity().y);
        line("gravity grows by", GravityStep());
        line("layout", GameSceneSettingsManager::Instance()->MainGameSceneSettings()->Path());
        line("weapon stands at", WeaponManager::Instance()->WeaponOriginPoint().x);
        line("spawners", boxes->Spawner().size());
        line("size of boxes", boxes->BoxSize());
        line("chance of armour", boxes->WantedArmoredBoxChance.Or(boxes->ArmoredBoxChance()));
        line("kinds of box", boxes->GetBoxTimeoutManager()->AvailableBoxes().size());
        line("power-ups stay away", boxes->PreventPowerUpSpawn);
        line("a power-up runs", PowerupManager::IsPowerupActive());
        line("an ability runs", bool(WeaponAbilityHandler::IsAbilityActive));
        line("armour breaks at once", bool(Box::ForceDestroyArmoredBoxes));
        line("shots come back", bool(RicochetAbility::RicochetEnabled));
        line("mines", bool(MineFieldAbility::IsMineFieldActive));
        line("protection", BoxManager::Instance()->GetProtectionManager()->ProtectionActive());
        line("time scale", Clock::TimeScale());
        line("slow motion", SlowmotionManager::IsActive());
        line("camera size", camera->size);
        line("camera x", camera->object->Position().x);
        line("camera y", camera->object->Position().y);
        line("layers of the backdrop", World::Find<BackgroundDarkener>()->object->FindAllInChildren<Image>().size());
        for (Ref<AudioSource> source : World::FindAll<AudioSource>()) {
            if (source->loop) line("loop", source->sound->Name());
        }
        line("weapons", World::FindAll<Weapon>(true).size());
        line("projectiles", World::FindAll<Bullet>(true).size());
        line("beams", World::FindAll<LaserParticleBullet>(true).size());
        line("what flies besides", World::FindAll<Thrown>(true).size());
        return all.str();
    }
    float GravityStep() {
        Ref<GravityManagerBase> gravity = GravityManagerBase::Instance();
        float before = gravity->Gravity();
        Ref<Box> box = Throw({0, 0});
        box->SetDestroyReason(BoxDestroyReason::OutOfBounds);
        BoxSpawnManager::Instance()->RemoveBox(box);
        float step = before - gravity->Gravity();
        gravity->SetGravity(before);
        return std::round(step * 1000) / 1000;
    }
};

TEST_F(Arsenal, LeavesEverythingAsItWas) {
    Take("pistol");
    host.Run(1);
    const std::string before = Shared();
    int faults = Log::FaultCount();
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        SCOPED_TRACE(NameOf(weapon));
        Take(NameOf(weapon));
        Strengthen();
        HoldFire(0.7);
        Take("pistol");  // while it still fires
        Input::FingerUp(1);
        host.Run(4);
        EXPECT_EQ(Shared(), before);
        EXPECT_EQ(Log::FaultCount(), faults);
    }
}

/// The simple player in a real round, first with the weapon as it is, then with its ability or in its stronger form.
TEST_F(Arsenal, HitsBoxesInARound) {
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    boxes->PreventNextWave = false;
    boxes->SetSpawningActive(true);
    boxes->InitializeNextWave();
    auto hits = [] {
        int before = IngameStatsManager::Instance()->TotalDestroyedBoxes;
        for (int i = 0; i < 15 && IngameStatsManager::Instance()->TotalDestroyedBoxes == before; i++) {
            LivesManager::Instance()->ResetLives();
            Gun()->GetAmmunition()->SetInfiniteAmmo();
            GravityManagerBase::Instance()->SetGravity(-8);
            script::Do("play 1");
        }
        return IngameStatsManager::Instance()->TotalDestroyedBoxes - before;
    };
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        SCOPED_TRACE(NameOf(weapon));
        Take(NameOf(weapon));
        EXPECT_GT(hits(), 0);
        Strengthen();
        EXPECT_GT(hits(), 0) << "when it is stronger";
        ASSERT_TRUE(GameManager::GameRunning);
    }
}

/// One pull of the trigger into the empty air, also while the ability runs. Power-ups have more than they can fire.
TEST_F(Arsenal, AShotCostsOneRound) {
    constexpr int kEndless = 900;
    Vec2 ahead{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
    auto cost = [&] {
        LivesManager::Instance()->ResetLives();
        int before = Gun()->GetAmmunition()->BulletAmmo();
        Input::FingerDown(1, ahead);
        host.Run(0.5);
        Input::FingerDown(2, ahead);
        host.Run(0.05);
        Input::FingerUp(2);
        Input::FingerUp(1);
        host.Run(3);
        return before - Gun()->GetAmmunition()->BulletAmmo();
    };
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        SCOPED_TRACE(NameOf(weapon));
        if (Take(NameOf(weapon))->GetAmmunition()->BulletAmmo() >= kEndless) continue;
        EXPECT_EQ(cost(), 1);
        if (!Gun()->AbilityHandler()) continue;
        StartAbility();
        EXPECT_THAT(cost(), testing::AnyOf(0, 1)) << "with its ability, which may make it free";
    }
}

/// Some boxes take hits in ways of their own. However it is hit, a box leaves the air soon, or the next wave never
/// comes.
TEST_F(Arsenal, EveryBoxLeavesTheAir) {
    for (const char* name : {"freeze", "slipper", "knocker", "glove", "encore", "flame", "chain"}) {
        for (BoxType type : {BoxType::Teleport, BoxType::Event, BoxType::Slime}) {
            SCOPED_TRACE(std::string(name) + " and " + std::to_string(static_cast<int>(type)));
            Take(name);
            Ref<Box> box =
                BoxSpawnManager::Instance()->SpawnBox(type, Gun()->ShotPoint()->Position() + Vec2{3, 0}, {0, 2}, 1);
            if (!box) continue;
            if (name == std::string("glove")) StartAbility();
            HoldFire(0.2);
            Input::FingerUp(1);
            host.Run(9);
            for (Ref<Box> left : BoxSpawnManager::Instance()->BoxesInAir()) {
                EXPECT_NE(left, box);
                EXPECT_LT(std::abs(left->object->Position().y), 8);
            }
            LivesManager::Instance()->ResetLives();
        }
    }
}

/// What a frozen box is given for its way must not be a thousand times as much when the ice has gone.
TEST_F(Arsenal, AFrozenBoxTeleportsAsFarAsOthers) {
    Ref<Box> box = BoxSpawnManager::Instance()->SpawnBox(BoxType::Teleport, {0, 0}, {}, 1);
    SlowmotionManager::Instance()->StartSlowmotion(0.5f, 0.001f, false);
    box->HandleProjectileCollision(0);
    host.Run(0.6);
    EXPECT_LT(std::abs(box->GetVelocity().y), 30);
}

/// A clip that names a part which a weapon doesn't have moves nothing, and nobody would notice.
TEST_F(Arsenal, ClipsMoveWhatIsThere) {
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        Take(NameOf(weapon));
        Ref<Object> drawing = Gun()->GetAnimator()->object;
        std::set<std::string> there{".", "bulbs"};  // all share the bulbs of the power-ups
        for (const Picture::Part& part : drawing->Find<Sprite>()->picture->Parts()) there.insert(part.name);
        ForTree(*drawing, [&](Object& below) { return there.insert(below.Name()), true; });
        for (const auto& [name, clip] : Gun()->GetAnimator()->GetClips()->All()) {
            for (const auto& [target, moves] : clip.keys) {
                EXPECT_TRUE(there.contains(target)) << NameOf(weapon) << ", " << name << ": " << target;
            }
        }
    }
}

/// A skin may have a picture, shots and sounds of its own, and never shows that of the plain weapon.
TEST_F(Arsenal, FiresInEverySkin) {
    int faults = Log::FaultCount();
    for (Ref<WeaponCustomization> skin : Database::GetAllWeaponCustomizations()) {
        SCOPED_TRACE(skin->Path());
        WeaponManager::Instance()->WillSwitchWeapon(skin);
        host.Run(0.8);
        ASSERT_EQ(Gun()->GetWeaponCustomization(), skin);
        std::string shown = Gun()->GetAnimator()->object->Find<Sprite>()->picture->path;
        EXPECT_THAT(shown, testing::StartsWith(skin->PreviewImage()->path));
        HoldFire(0.2);
        Input::FingerUp(1);
        ASSERT_EQ(Log::FaultCount(), faults);
    }
}

/// Its shots, too, and what they leave behind, also with its ability.
TEST_F(Arsenal, ASkinShowsAllThatIsDrawnForIt) {
    auto hasOwn = [](const std::string& path, const std::string& look) {
        for (size_t at = path.size(); at != std::string::npos; at = path.rfind('-', at - 1)) {
            if (Picture::Named(path.substr(0, at) + look + path.substr(at)))
                return true;  // axe-candy, bubble-candy-open
        }
        return false;
    };
    for (Ref<WeaponCustomization> skin : Database::GetAllWeaponCustomizations()) {
        Ref<WeaponData> weapon = skin->GetWeaponData();
        if (skin == weapon->GetDefaultWeaponCustomization()) continue;
        if (weapon->HasWeaponAbility()) weapon->SaveAbilityAsUnlocked();
        WeaponManager::Instance()->WillSwitchWeapon(skin);
        host.Run(0.8);
        Gun()->GetAmmunition()->SetInfiniteAmmo();
        std::set<std::string> shown;
        for (int i = 0; i < 12; i++) {
            if (i == 6) Strengthen();
            if (i % 3 == 0) {
                BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
                Throw(Gun()->ShotPoint()->Position() + Vec2{3, 0})->PhysicsBody()->SetGravityScale(0);
            }
            HoldFire(0.1);
            for (Ref<Sprite> each : World::FindAll<Sprite>()) shown.insert(each->picture ? each->picture->path : "");
            Input::FingerUp(1);
        }
        std::string look = skin->PreviewImage()->path;
        look = look.substr(look.find('-'));
        for (const std::string& path : shown) {
            bool ofWeapon = path.starts_with("weapon/") || path.starts_with("shot/");
            if (!ofWeapon || path.find('@') != std::string::npos) continue;  // some parts are the same in all skins
            EXPECT_FALSE(hasOwn(path, look)) << skin->Path() << " shows " << path;
        }
        for (Ref<Thrown> left : World::FindAll<Thrown>()) Destroy(left->object);  // as dancers, who stay
    }
}

/// In the middle of volleys, beams, loads, pauses and of other changes: in the end there is one, and it is the last
/// that was wanted.
TEST_F(Arsenal, ChangesHandsAtAnyMoment) {
    std::vector<Ref<WeaponData>> weapons = Database::GetAllWeaponData();
    int faults = Log::FaultCount();
    for (int round = 0; round < 60; round++) {
        std::string story;
        Ref<WeaponCustomization> wanted;
        for (int i = Random::Int(1, 4); i > 0; i--) {
            if (Random::Int(0, 2) == 0 && Gun() && Gun()->IsActiveWeapon()) Strengthen();
            if (Random::Int(0, 2) > 0) HoldFire(Random::Float(0, 0.5f));
            Ref<WeaponData> next = Random::Of(weapons);
            wanted = next->GetDefaultWeaponCustomization();
            WeaponManager::Instance()->WillSwitchWeapon(wanted);
            story += " " + NameOf(next);
            if (Random::Int(0, 2) == 0) continue;  // the next one comes while this one loads
            host.Run(Random::Float(0, 1));
            if (Random::Int(0, 2) > 0) continue;
            story += " (pause)";
            GameManager::Instance()->GamePauseWithPauseScreen();
            host.Run(Random::Float(0, 0.3f));
            GameManager::Instance()->GameResume();
        }
        SCOPED_TRACE(story);
        Input::FingerUp(1);
        host.Run(2.5);
        ASSERT_TRUE(Gun() && Gun()->IsActiveWeapon());
        EXPECT_EQ(Gun()->GetWeaponCustomization(), wanted);
        EXPECT_EQ(World::FindAll<Weapon>(true).size(), 1);
        ASSERT_EQ(Log::FaultCount(), faults);
    }
}

/// Whoever asks while the first one still loads gets his weapon after it, and the round begins.
TEST(FirstWeapon, IsNeitherLostNorDoubled) {
    Host host;
    Random::Seed(1);
    engine::Scenes::Load(0);
    for (int i = 0; i < 5000 && !WeaponManager::Instance(); i++) host.Frame();
    ASSERT_TRUE(WeaponManager::Instance());
    Ref<WeaponCustomization> wanted = Database::GetAllWeaponData().back()->GetDefaultWeaponCustomization();
    WeaponManager::Instance()->WillSwitchWeapon(wanted);
    host.Run(3);
    ASSERT_EQ(World::FindAll<Weapon>(true).size(), 1);
    EXPECT_EQ(WeaponManager::Instance()->ActiveWeapon()->GetWeaponCustomization(), wanted);
    EXPECT_TRUE(WeaponManager::Instance()->DefaultWeaponCustomization());
}

/// Flames burn what they touch, beams hit everything on their way; evolved ones are broader.
TEST_F(Arsenal, WhatStandsInTheWay) {
    const std::vector<Vec2> places{{2.5f, 0}, {6, 0}, {5, 1.35f}, {5, 3.5f}};  // from the muzzle
    struct Case {
        const char* weapon;
        bool evolved;
        std::vector<size_t> fallen;
    };
    const Case cases[] = {
        {"flame", false, {0, 1}}, {"flame", true, {0, 1, 2}}, {"beam", false, {0, 1}},  {"beam", true, {0, 1, 2}},
        {"prism", false, {0, 1}}, {"prism", true, {0, 1, 2}}, {"stare", false, {0, 1}}, {"laser", false, {0, 1}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(std::string(each.weapon) + (each.evolved ? ", evolved" : ""));
        Take(each.weapon);
        if (each.evolved) Gun().As<IEvolvable>()->Evolve();
        host.Run(0.2);
        std::vector<Ref<Box>> boxes;
        for (Vec2 place : places) {
            boxes.push_back(Throw(Gun()->ShotPoint()->Position() + place));
            boxes.back()->PhysicsBody()->SetGravityScale(0);
        }
        std::vector<size_t> fallen;
        BoxSpawnManager::onBoxDestroyed.Add(For(Gun().Get(), [&](Ref<Box> box) {
            fallen.push_back(static_cast<size_t>(std::find(boxes.begin(), boxes.end(), box) - boxes.begin()));
        }));
        HoldFire(1);
        Input::FingerUp(1);
        EXPECT_THAT(fallen, testing::UnorderedElementsAreArray(each.fallen));
        Take("pistol");
        for (Ref<Box> box : boxes) BoxSpawnManager::Instance()->RemoveBox(box);
        host.Run(0.5);
    }
}

}  // namespace
}  // namespace Zandrel
