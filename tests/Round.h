#pragma once

#include "engine/Input.h"
#include "engine/Scenes.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponData.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawner.h"
#include "game/round/tutorial/TutorialManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "tests/Host.h"

/// The real game from its very first start to the lesson before the first round.
struct FirstStart : testing::Test {
    Host host;

    FirstStart() {
        using namespace Zandrel;
        Random::Seed(1);
        Input::SetMouse(false);
        engine::Scenes::Load(0);
        for (int i = 0; i < 5000 && !(TutorialManager::Instance() && Gun() && Gun()->IsActiveWeapon()); i++)
            host.Frame();
    }

    static Zandrel::Ref<Zandrel::Weapon> Gun() {
        using namespace Zandrel;
        return WeaponManager::Instance() ? WeaponManager::Instance()->ActiveWeapon() : Ref<Weapon>();
    }
};

/// The first round, where no boxes come but those of the test.
struct Round : FirstStart {
    Round() {
        using namespace Zandrel;
        TutorialManager::Instance()->SetupCompleted(GameManager::Orientation::Left);
        for (int i = 0; i < 500 && !GameManager::GameRunning; i++) host.Frame();
        BoxSpawnManager::Instance()->PreventNextWave = true;
        BoxSpawnManager::Instance()->SetSpawningActive(false);
        BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
        host.Run(1);  // the first wave is planned
        for (Ref<BoxSpawner> each : BoxSpawnManager::Instance()->Spawner()) each->SetWave(0, {});
    }

    /// Takes a weapon of the catalogue, its ability unlocked, and waits until it is ready.
    Zandrel::Ref<Zandrel::Weapon> Take(const std::string& name) {
        using namespace Zandrel;
        Ref<WeaponData> weapon = Content::Find<WeaponData>("catalogue/weapons/" + name + "#" + name);
        if (weapon->HasWeaponAbility()) weapon->SaveAbilityAsUnlocked();
        WeaponManager::Instance()->WillSwitchWeapon(weapon->GetDefaultWeaponCustomization());
        host.Run(1.5);
        return Gun();
    }
    /// To this side of the stall.
    void TurnTo(Zandrel::GameManager::Orientation side) {
        using namespace Zandrel;
        if (side == GameManager::orientation) return;
        GameManager::orientation = side;
        WeaponManager::Instance()->SwitchOrentation();
        host.Run(0.3);
    }
    void StartAbility() {
        Gun()->AbilityHandler()->IncreaseCharge(1000);
        host.Run(0.2);
    }
    static Zandrel::Ref<Zandrel::Box> Throw(Zandrel::Vec2 place, Zandrel::Vec2 velocity = {}) {
        return Zandrel::BoxSpawnManager::Instance()->SpawnBox(Zandrel::BoxType::Default, place, velocity, 1);
    }
};
