#include <gtest/gtest.h>

#include "engine/Renderer.h"
#include "game/collection/Database.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/menu/gameover/PauseScreen.h"
#include "game/round/BoxManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/Popup.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"
#include "game/round/sandbox/RecordStream.h"
#include "game/round/sandbox/SandboxLoadoutLinkUtility.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
#include "game/round/sandbox/ToggleWeaponAbilityButton.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

TEST(SandboxSettings, StoredSettingsReadAsWritten) {
    SandboxLoadoutModel loadout{"Rain", SandboxSettingsModel()};
    SandboxSettingsModel& settings = *loadout.sandboxSettingsModel;
    settings.WeaponCustomizationIDs = {"pistol", std::nullopt, "", "bow"};
    settings.WeaponAbilityEnabled = {false, true, false, true};
    settings.BoxCustomizationIDs = {{"gold", "b"}, {"default", "a"}};
    settings.SelectedBoxTypes = {BoxType::Gold, BoxType::Default};
    std::string text = Records::ToText(loadout);
    SandboxLoadoutModel read = Records::FromText<SandboxLoadoutModel>(text);
    EXPECT_EQ(Records::ToText(read), text);
    EXPECT_EQ(read.sandboxSettingsModel->WeaponCustomizationIDs, settings.WeaponCustomizationIDs);
    EXPECT_EQ(read.sandboxSettingsModel->WeaponAbilityEnabled, settings.WeaponAbilityEnabled);
    EXPECT_NE(text.find("\"SelectedBoxTypes\":[2,0]"), std::string::npos) << text;
}

TEST(SandboxSettings, WhatATextLeavesOutKeepsItsDefault) {
    auto read = Records::FromText<SandboxSettingsModel>(R"({"TeleportBoxCount": 5, "Gravity": -3, "Unknown": []})");
    SandboxSettingsModel expected;
    expected.Gravity = -3;
    EXPECT_EQ(Records::ToText(read), Records::ToText(expected));
    EXPECT_FALSE(Records::FromText<SandboxLoadoutModel>(R"({"loadoutName": "a", "sandboxSettingsModel": null})")
                     .sandboxSettingsModel);
}

TEST(RecordStream, SmallNumbersAreShort) {
    const std::pair<int, std::string> cases[] = {{0, {0}},  {-1, {1}},         {1, {2}},
                                                 {-2, {3}}, {300, "\xD8\x04"}, {INT_MIN, "\xFF\xFF\xFF\xFF\x0F"}};
    for (const auto& [number, bytes] : cases) {
        RecordStream writer, reader(bytes);
        int value = number;
        writer.VarInt(value);
        EXPECT_EQ(writer.Bytes(), bytes) << number;
        reader.VarInt(value = 7);
        EXPECT_EQ(value, number);
    }
}

TEST(RecordStream, BrokenBytesThrow) {
    uint32_t number = 0;
    float real = 0;
    std::string text;
    std::vector<bool> flags;
    EXPECT_ANY_THROW(RecordStream("\xFF\xFF\xFF\xFF\x10").VarUInt(number));
    EXPECT_ANY_THROW(RecordStream("\x80").VarUInt(number));
    EXPECT_ANY_THROW(RecordStream(std::string("\0\0\xC0\x7F", 4)).Float(real));
    EXPECT_ANY_THROW(RecordStream("\x02\xC0\x80").String(text, 9));  // a longer form than needed
    EXPECT_ANY_THROW(RecordStream("\x05"
                                  "abc")
                         .String(text, 9));
    EXPECT_ANY_THROW(RecordStream("\x02\x04").Flags(flags));
}

/// The real playground, entered after a round to try a weapon.
struct Playground : Round {
    Playground() {
        GameManager::GameRunning = false;
        SandboxManager::StartSandboxScene(Database::DefaultWeapon(), Scenes::Menu);
        for (int i = 0; i < 1000 && !(SandboxManager::Instance() && Gun()); i++) host.Frame();
        host.Run(1);
    }
};

TEST_F(Playground, ALinkCarriesAllSettings) {
    SandboxLoadoutModel loadout{"Regen ☂", SandboxManager::GetSandboxSettingsModel()};
    loadout.sandboxSettingsModel->SelectedBoxTypes = {BoxType::Slime};
    std::string address = SandboxLoadoutLinkUtility::CreateLink(loadout);
    SandboxLoadoutLinkUtility::SandboxLoadoutLinkStatus status;
    auto read = SandboxLoadoutLinkUtility::TryGetLoadout(*DeepLink::Parse(address), status);
    ASSERT_TRUE(read);
    std::sort(loadout.sandboxSettingsModel->BoxCustomizationIDs.begin(),
              loadout.sandboxSettingsModel->BoxCustomizationIDs.end());
    std::sort(read->sandboxSettingsModel->BoxCustomizationIDs.begin(),
              read->sandboxSettingsModel->BoxCustomizationIDs.end());
    EXPECT_EQ(Records::ToText(*read), Records::ToText(loadout));

    for (const std::string& broken : {address + "AAAA", address.substr(0, address.size() - 4), address + "&a=1"}) {
        EXPECT_FALSE(SandboxLoadoutLinkUtility::TryGetLoadout(*DeepLink::Parse(broken), status)) << broken;
    }
    EXPECT_FALSE(DeepLink::Parse("https://elsewhere.example/Zandrel/sandbox?loadout=AA"));
}

TEST_F(Playground, WhoTriesAWeaponKeepsHisOwnSetUp) {
    Ref<SandboxManager> sandbox = SandboxManager::Instance();
    auto isSaved = [] { return !DataManager::LoadString(DataManagerKeys::SANDBOX_MODE_SETTINGS).empty(); };
    sandbox->GamePauseWithSettingScreen();
    host.Run(1);
    sandbox->GameResume();
    EXPECT_FALSE(isSaved());
    sandbox->LoadSettings(SandboxManager::GetSandboxSettingsModel());  // such as a friend's
    for (bool isAway : {true, false}) App::SetPaused(isAway);
    EXPECT_TRUE(isSaved());
}

/// It may still be loading when the playground is there, and the way back leads out. On the way there is no pause.
TEST_F(Playground, AWeaponCanBeTriedFromWithin) {
    SandboxManager::StartSandboxScene(Database::GetAllWeaponData().back(), Scenes::SandboxScene);
    for (bool hasFocus : {false, true}) App::SetFocus(hasFocus);
    Input::KeyChanged(Key::Escape, true);
    host.Run(3);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_FALSE(GameManager::IsPaused);
    EXPECT_TRUE(SandboxManager::SandboxModePaused);
    ASSERT_TRUE(Gun());
    EXPECT_LT(Gun()->object->Position().x, -5);
    SandboxManager::Instance()->CloseSandboxScene();
    host.Run(3);
    EXPECT_EQ(engine::Scenes::ActiveName(), "Menu");
}

TEST_F(Playground, EveryWayOutEndsIt) {
    SandboxManager::Instance()->GamePauseWithSettingScreen();
    host.Run(0.5);
    SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);  // such as to the shop
    host.Run(2);
    EXPECT_FALSE(SandboxManager::SandboxModeActive);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(Playground, WavesGoOnAndMissesCostNothing) {
    int thrown = 0, missed = 0;
    BoxSpawnManager::onBoxSpawned.Add(Always([&](Ref<Box>) { thrown++; }));
    BoxManager::onBoxMissed.Add(Always([&] { missed++; }));
    host.Run(20);
    EXPECT_GE(thrown, 2);
    EXPECT_GE(missed, 1);
    EXPECT_TRUE(GameManager::IsPlaying());
    SandboxManager::Instance()->GamePauseWithPauseScreen();
    int before = thrown;
    host.Run(20);
    EXPECT_EQ(thrown, before);
}

/// Each chosen thrower throws one box, one that is named twice throws two; a frenzy doesn't wait for the air to be
/// empty.
TEST_F(Playground, AWaveIsOneBoxOfEachChosenThrower) {
    Ref<BoxSpawnManagerSandbox> waves = BoxSpawnManagerSandbox::Instance();
    int thrown = 0;
    std::vector<int> sizes;
    BoxSpawnManager::onBoxSpawned.Add(Always([&](Ref<Box>) { thrown++; }));
    BoxSpawnManager::onBoxDestroyed.Add(Always([&](Ref<Box>) {
        if (waves->BoxesInAir().empty()) sizes.push_back(std::exchange(thrown, 0));
    }));
    waves->ActiveBoxSpawnerIndices = {0, 2, 2, 9};
    waves->OnActiveBoxSpawnersChanged();
    host.Run(20);
    ASSERT_GE(sizes.size(), 3);
    EXPECT_EQ(std::vector(sizes.begin() + 1, sizes.end()), std::vector<int>(sizes.size() - 1, 3));

    waves->SetCrazyBoxSpawnInterval(0.2f);
    EXPECT_FLOAT_EQ(waves->CrazyBoxSpawnInterval(), 0.5f);
    waves->SetCrazyBoxSpawnEnabled(true);
    host.Run(5);
    sizes.clear();
    thrown = 0;
    host.Run(5);
    EXPECT_NEAR(thrown, 30, 3);
    EXPECT_TRUE(sizes.empty());
}

TEST_F(Playground, TheComboIsShownAtEveryFullTen) {
    BoxSpawnManager::Instance()->PreventNextWave = true;
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other,
                                                BoxDestroyReason::SandboxSettingsChanges);
    host.Run(2);
    Ref<ComboCountManager> counter = World::Find<ComboCountManager>();
    counter->SetComboMultiplier(3);
    std::vector<int> shown;
    while (counter->Combo() < 39) {
        Ref<Box> box = Throw({0, 0});
        box->SetDestroyReason(BoxDestroyReason::ProjectileCollision);
        BoxSpawnManager::Instance()->RemoveBox(box);
        host.Frame();
        if (!World::FindAll<CountPopup>().empty()) shown.push_back(counter->Combo());
        host.Run(2);
    }
    EXPECT_EQ(shown, (std::vector{12, 21, 30}));
}

TEST_F(Playground, ItGoesOnAfterTheCountdown) {
    Ref<SandboxManager> sandbox = SandboxManager::Instance();
    sandbox->SetSandboxTimeScale(0.5f);
    sandbox->GamePauseWithPauseScreen();
    host.Run(1);
    World::Find<PauseScreen>()->GameResume();
    App::SetFocus(false);  // but not without the player
    host.Run(6);
    EXPECT_FALSE(SandboxManager::SandboxModePaused);
    App::SetFocus(true);
    World::Find<PauseScreen>()->GameResume();
    host.Run(1);
    EXPECT_FALSE(SandboxManager::SandboxModePaused);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_EQ(Renderer::Blur(), 0);  // the player looks where the boxes are
    host.Run(5);
    EXPECT_TRUE(SandboxManager::SandboxModePaused);
    EXPECT_EQ(Clock::TimeScale(), 0.5f);
}

TEST_F(Playground, WeaponsChangeWhenTheSettingsClose) {
    Ref<SandboxWeaponManager> weapons = SandboxWeaponManager::Instance();
    Ref<Weapon> first = weapons->ActiveWeapon();
    weapons->BeginChoosingWeapons();
    SandboxManager::NotifyWeaponSlotChanged(1);
    SandboxManager::NotifyWeaponCustomizationSelected(
        Database::GetAllWeaponData().back()->GetDefaultWeaponCustomization());
    SandboxManager::NotifyWeaponUnequipped(0);
    host.Run(1);
    EXPECT_TRUE(weapons->WeaponAt(0));
    EXPECT_FALSE(weapons->WeaponAt(1));
    weapons->EndChoosingWeapons();
    host.Run(2);
    EXPECT_FALSE(first);
    EXPECT_TRUE(weapons->WeaponAt(1));
}

/// While weapons fire, load and go: in the end each place has the one that it was given last, and there are no others.
TEST_F(Playground, EachPlaceHasItsWeapon) {
    constexpr int kSlots = SandboxWeaponManager::MAX_WEAPON_SLOTS;
    Ref<SandboxWeaponManager> weapons = SandboxWeaponManager::Instance();
    std::vector<Ref<WeaponData>> all = Database::GetAllWeaponData();
    auto enableAbilities = [&](bool on) {
        for (int slot = 0; slot < kSlots; slot++) weapons->SetWeaponAbilityEnabled(slot, on);
        ToggleWeaponAbilityButton::OnWeaponAbilityToggled.Raise();
    };
    int faults = Log::FaultCount();
    Input::FingerDown(1, {600, 300});
    for (int round = 0; round < 30; round++) {
        std::string story;
        enableAbilities(true);
        for (int i = 0; i < 8; i++) {
            int slot = Random::Int(0, kSlots - 1);
            Ref<WeaponCustomization> skin = Random::Of(all)->GetDefaultWeaponCustomization();
            story += "\n" + std::to_string(slot) + " " + skin->GetWeaponData()->Path();
            SandboxManager::NotifyWeaponSlotChanged(slot);
            SandboxManager::NotifyWeaponCustomizationSelected(skin);
            weapons->SetAutoFireEnabled(slot, Random::Int(0, 1) == 0);
            if (Random::Int(0, 5) == 0) SandboxManager::NotifyWeaponUnequipped(slot);
            if (Random::Int(0, 2) > 0) host.Run(Random::Float(0, 1));
        }
        SCOPED_TRACE(story);
        enableAbilities(false);  // some bring a twin
        host.Run(3);
        int expected = 0;
        for (int slot = 0; slot < kSlots; slot++) {
            Ref<Weapon> weapon = weapons->WeaponAt(slot);
            ASSERT_EQ(!!weapon, weapons->SlotHasWeapon(slot)) << slot;
            if (!weapon) continue;
            expected++;
            EXPECT_TRUE(weapon->IsActiveWeapon());
            EXPECT_EQ(weapon->GetWeaponCustomization(), weapons->WeaponCustomizations[static_cast<size_t>(slot)]);
        }
        EXPECT_EQ(World::FindAll<Weapon>(true).size(), expected);
        ASSERT_EQ(Log::FaultCount(), faults);
    }
}

TEST_F(Playground, AWeaponThatGoesBringsNoTwin) {
    Ref<SandboxWeaponManager> weapons = SandboxWeaponManager::Instance();
    weapons->SetWeaponAbilityEnabled(0, true);
    Take("minigun");
    ASSERT_EQ(World::FindAll<Weapon>(true).size(), 2);
    SandboxManager::NotifyWeaponUnequipped(0);
    ToggleWeaponAbilityButton::OnWeaponAbilityToggled.Raise();
    host.Run(0.05);
    EXPECT_EQ(World::FindAll<Weapon>(true).size(), 1);
}

TEST_F(Playground, ACountdownBoxSlowsTheOthers) {
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    Ref<Weapon> gun = Gun();
    Ref<BoxSpawnManager> manager = BoxSpawnManager::Instance();
    Ref<Box> box = manager->GetBoxFromPool(Content::Template("templates/boxes/countdown")->Find<Box>());
    manager->BoxSpawned(box);
    int faults = Log::FaultCount();
    box->HandleProjectileCollision(0);
    EXPECT_TRUE(SlowmotionManager::IsActive());
    host.Run(12);
    EXPECT_FALSE(SlowmotionManager::IsActive());
    EXPECT_EQ(Gun(), gun);
    EXPECT_EQ(Log::FaultCount(), faults);
}

}  // namespace
}  // namespace Zandrel
