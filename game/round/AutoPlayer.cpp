// For runs without hands: "play", a player who aims ahead of the box that is nearest to the ground and misses now and
// then; "take" puts any weapon into his hands, on request a power-up in its stronger form, "charge" fills its ability;
// "throw" brings any kind of box.
#include <cstdio>

#include "engine/App.h"
#include "engine/Canvas.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/round/GameManager.h"
#include "game/round/GravityManager.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/Lesson.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/ClonePearlBullet.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

constexpr int kAimingFinger = 1, kFiringFinger = 2;

class AutoPlayer {
public:
    struct Skill {
        double reaction;  // seconds from seeing a box to the shot, and from shot to shot
        float error;      // degrees beside the aim, at most
    };
    static constexpr Skill kPractised{0.3, 3}, kNewcomer{0.65, 6.4f};
    explicit AutoPlayer(Skill skill) : skill(skill) {}

    /// One round, at most so many seconds of it.
    void Play(double seconds) {
        double end = Clock::SinceStart() + seconds;
        constexpr double kLongestStart = 30;
        script::RunUntil([] { return GameManager::IsPlaying(); }, kLongestStart);
        double began = Clock::SinceStart();
        while (GameManager::IsPlaying() && !App::IsQuitting() && Clock::SinceStart() < end) {
            Frame();
            script::RunFrames(1);
        }
        Release();
        if (!IngameStatsManager::Instance()) return;  // he was taken away
        const IngameStatsManager& stats = *IngameStatsManager::Instance();
        std::printf("round %.1f s, %d shots, %d boxes, score %d, gold %d, experience %.0f, ended by %s\n",
                    Clock::SinceStart() - began, shots, stats.TotalDestroyedBoxes, ScoreManager::GetIngameScore(),
                    stats.TotalCollectedGold, static_cast<double>(stats.TotalCollectedXP),
                    std::string(NameOf(GameManager::gameOverReason.Get())).c_str());
    }

private:
    void Frame() {
        Ref<Weapon> weapon = WeaponManager::Instance() ? WeaponManager::Instance()->ActiveWeapon() : Ref<Weapon>();
        Ref<Box> target = weapon && weapon->Active() ? ChooseTarget() : Ref<Box>();
        if (!target) return Release();
        if (target != last) {
            last = target;
            LookAgain(Clock::SinceStart());
        }
        Aim(AngleTo(*weapon, *target) + error);
        if (Clock::SinceStart() < seenAt + skill.reaction || !weapon->CanShoot()) return;
        // Before the next one he sees whether it hits, unless it takes several in any case.
        bool takesSeveral = target->IsArmored() || target->Type() == BoxType::Event;
        float wait = takesSeveral ? 0 : SecondsTo(*weapon, *target);
        LookAgain(Clock::SinceStart() + static_cast<double>(wait));
        shots++;
        Input::FingerDown(kFiringFinger, {10, 10});
        script::RunFrames(1);
        Input::FingerUp(kFiringFinger);
    }

    void LookAgain(double time) {
        seenAt = time;
        error = Random::Float(-skill.error, skill.error);
    }

    /// The lowest that falls, but never one that ends the round.
    static Ref<Box> ChooseTarget() {
        Ref<Box> best;
        for (const Ref<Box>& box : BoxSpawnManager::Instance()->BoxesInAir()) {
            if (box->Type() == BoxType::GameOver || !Camera::Main()->View().Contains(box->object->Position())) continue;
            if (box->object->FindInChildren<IBoxDestroyHandler>()) continue;  // it is done for
            if (!best || HeightSoon(*box) < HeightSoon(*best)) best = box;
        }
        return best;
    }

    static float HeightSoon(const Box& box) { return box.object->Position().y + box.GetVelocity().y; }

    static float SecondsTo(Weapon& weapon, Box& box) {
        return (box.object->Position() - weapon.ShotPoint()->Position()).Length() /
               std::max(5.0f, weapon.GetBulletSpeed());
    }
    static float AngleTo(Weapon& weapon, Box& box) {
        float seconds = SecondsTo(weapon, box);
        Vec2 fall = Physics::Gravity() * (box.PhysicsBody()->GravityScale() * seconds * seconds / 2);
        Vec2 ahead = box.object->Position() + box.GetVelocity() * seconds + fall - weapon.RotateOnAim()->Position();
        return std::atan2(ahead.y, std::abs(ahead.x)) * 180 / 3.14159265f;
    }

    /// The weapon follows the height of the finger.
    void Aim(float degrees) {
        bool isUpsideDown = !WeaponManager::invertedControls;
        float height = degrees / (WeaponManager::sensitivity * WeaponManager::distanceToCenterMultiplier);
        Vec2 pixel = Camera::Main()->WorldToScreen({0, isUpsideDown ? -height : height});
        isAiming ? Input::FingerMoved(kAimingFinger, pixel) : Input::FingerDown(kAimingFinger, pixel);
        isAiming = true;
    }
    void Release() {
        if (std::exchange(isAiming, false)) Input::FingerUp(kAimingFinger);
    }

    Skill skill;
    Ref<Box> last;
    float error = 0;
    double seenAt = 0;
    int shots = 0;
    bool isAiming = false;
};

/// Of a weapon, or the one with this name: bow, bow_sky.
Ref<WeaponCustomization> Look(const std::string& name) {
    for (Ref<WeaponCustomization> look : Database::GetAllWeaponCustomizations()) {
        if (look->TrackingName() == name) return look;
        if (look->GetWeaponData()->TrackingName() == name)
            return look->GetWeaponData()->GetDefaultWeaponCustomization();
    }
    throw std::runtime_error("no such weapon");
}

[[maybe_unused]] const bool added = [] {
    constexpr double kLongest = 600;
    script::AddCommand("play", [](script::Words& words) {
        double seconds = words.AreLeft() ? words.Number() : kLongest;
        bool isNewcomer = words.AreLeft() && words.Next() == "newcomer";
        AutoPlayer(isNewcomer ? AutoPlayer::kNewcomer : AutoPlayer::kPractised).Play(seconds);
    });
    script::AddCommand("take", [](script::Words& words) {
        if (Lesson::TutorialActiveOrWillBeActive)
            throw std::runtime_error("the lesson keeps its weapon; play with the save of somebody who has learned it");
        Ref<WeaponCustomization> look = Look(words.Next());
        Ref<WeaponData> weapon = look->GetWeaponData();
        bool evolved = words.AreLeft() && words.Next() == "evolved";
        if (weapon->HasWeaponAbility() || evolved) weapon->SaveAbilityAsUnlocked();
        WeaponManager::Instance()->WillSwitchWeapon(look);
    });
    script::AddCommand("throw", [](script::Words& words) {
        Ref<Box> box = Content::Template("templates/boxes/" + words.Next())->Find<Box>();
        if (!box) throw std::runtime_error("no such box");
        BoxSpawnManager::Instance()->Spawner().at(2)->ThrowBox(box);
    });
    script::AddCommand("charge", [](script::Words&) {
        constexpr float kAll = 1000;
        if (Ref<WeaponAbilityHandler> ability = WeaponManager::Instance()->ActiveWeapon()->AbilityHandler())
            ability->IncreaseCharge(kAll);
    });
    return true;
}();

}  // namespace
}  // namespace Zandrel
