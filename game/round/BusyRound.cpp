// For timing a real round: "busy 20" keeps so many boxes in the air and fires all the time. Nothing ends it.
#include "game/collection/BoxTypes.h"
#include "game/round/BoxManager.h"
#include "game/round/GameManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

class BusyRound : public Component {
public:
    size_t boxes = 0;

protected:
    void OnFrame() override {
        ThrowBoxes();
        Aim();
    }

private:
    void ThrowBoxes() {
        constexpr float kMargin = 3;  // the weapon stands there
        Bounds view = Camera::Main()->View();
        while (BoxSpawnManager::Instance()->BoxesInAir().size() < boxes) {
            Vec2 place{GameManager::Side() * Random::Float(view.min.x + kMargin, view.max.x),
                       Random::Float(0, view.max.y)};
            Vec2 velocity{Random::Float(-2.0f, 2.0f), Random::Float(0, 8.0f)};
            BoxSpawnManager::Instance()->SpawnBox(Random::Of(kTypes), place, velocity, 1);
        }
    }
    void Aim() {
        constexpr float kWidest = 35, kSeconds = 0.7f;
        Ref<WeaponInputHandler> hands = WeaponManager::Instance()->ActiveWeapon()->object->Find<WeaponInputHandler>();
        float inwards = GameManager::Side() > 0 ? 0 : 180;
        hands->OnAimRotationChanged.Raise(inwards + kWidest * std::sin(static_cast<float>(Clock::Now()) / kSeconds));
    }

    static inline const std::vector<BoxType> kTypes{BoxType::Default, BoxType::Default, BoxType::Gold, BoxType::Score,
                                                    BoxType::Slime};
    EDITOR_FIELDS(BusyRound, Component)
};
COMPONENT(BusyRound);

[[maybe_unused]] const bool added = [] {
    script::AddCommand("busy", [](script::Words& words) {
        constexpr double kLongestStart = 30;
        script::RunUntil([] { return GameManager::IsPlaying() && WeaponManager::Instance()->ActiveWeapon(); },
                         kLongestStart);
        Ref<Weapon> weapon = WeaponManager::Instance()->ActiveWeapon();
        weapon->object->Find<Ammunition>()->SetInfiniteAmmo();
        weapon->SetAutoFireEnabled(true);
        BoxManager::Instance()->GetProtectionManager()->StartInfiniteProtection();
        Ref<BusyRound> round = World::Find<BusyRound>();
        if (!round) round = World::Create("busy")->Add<BusyRound>();
        round->boxes = static_cast<size_t>(words.Number());
    });
    return true;
}();

}  // namespace
}  // namespace Zandrel
