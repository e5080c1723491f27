#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/Database.h"
#include "game/foundation/Records.h"
#include "game/menu/sandbox/LoadoutSlot.h"
#include "game/menu/sandbox/SandboxSettingsPopup.h"
#include "game/menu/sandbox/SandboxSlots.h"
#include "game/round/GravityManager.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;
using Keys = DataManagerKeys;

/// The playground, entered from the menu, with its settings open.
struct SandboxScreen : testing::Test {
    Host host;
    Ref<SandboxSettingsPopup> popup;

    void SetUp() override {
        engine::Scenes::Load(0);
        Until(
            [] { return engine::Scenes::ActiveName() == "ClassicGameMode" || engine::Scenes::ActiveName() == "Menu"; });
        host.Run(2);
        SandboxManager::StartSandboxScene(Scenes::Menu, true);
        Until([] { return static_cast<bool>(World::Find<SandboxSettingsPopup>()); });
        host.Run(0.5);
        popup = World::Find<SandboxSettingsPopup>();
    }
    template <class F>
    void Until(F done) {
        for (int i = 0; i < 5000 && !done(); i++) host.Frame();
    }
    template <class T>
    Ref<T> Part(const std::string& name) {
        Ref<T> found;
        ForTree(*popup->object, [&](Object& each) {
            if (each.Name() == name && !found) found = each.FindInChildren<T>(true);
            return true;
        });
        return found;
    }
    void OpenTab(int tab) {
        Part<Button>("tabs-4")->object->Parent()->Find<TabBar>()->SwitchToTab(tab);
        host.Run(0.1);
    }
    static Ref<BoxSpawnManagerSandbox> Waves() { return BoxSpawnManagerSandbox::Instance(); }
};

TEST_F(SandboxScreen, NewThrowersAreOnOnlyIfAllOthersWere) {
    Ref<Slider> amount = Part<Slider>("amount");
    auto choose = [&](std::vector<bool> on) {
        for (size_t i = 0; i < on.size(); i++)
            Part<SandboxChoice>("thrower-" + std::to_string(i + 1))->SetSelected(on[i]);
    };
    amount->SetValue(2);
    choose({false, false});
    choose({true, true});
    amount->SetValue(4);
    EXPECT_THAT(Waves()->ActiveBoxSpawnerIndices, ElementsAre(0, 1, 2, 3));
    choose({false});
    choose({true});
    EXPECT_THAT(Waves()->ActiveBoxSpawnerIndices, ElementsAre(1, 2, 3, 0));

    amount->SetValue(2);
    EXPECT_THAT(Waves()->ActiveBoxSpawnerIndices, ElementsAre(1, 0));
    choose({true, false});
    amount->SetValue(4);
    EXPECT_THAT(Waves()->ActiveBoxSpawnerIndices, ElementsAre(0));
    EXPECT_EQ(Waves()->CurrentGameScale(), 4);
}

TEST_F(SandboxScreen, SlidersWorkAtOnceAndAreWrittenInTheirOwnWay) {
    struct {
        const char* slider;
        float value;
        const char* text;
    } cases[] = {{"gravity", 3, "3.0"}, {"armour", 10, "10.0%"}, {"charge", 20, "20"}, {"speed", 0.625f, "0.62"}};
    for (const auto& each : cases) {
        Part<Slider>(each.slider)->SetValue(each.value);
        EXPECT_EQ(Part<Slider>(each.slider)->object->FindChild("value")->Find<Label>()->Text(), each.text)
            << each.slider;
    }
    EXPECT_FLOAT_EQ(GravityManagerBase::Instance()->Gravity(), -3);
    EXPECT_FLOAT_EQ(BoxSpawnManager::Instance()->ArmoredBoxChance(), 0.1f);
    OpenTab(0);
    Part<Button>("gravity")->Click();
    EXPECT_FLOAT_EQ(GravityManagerBase::Instance()->Gravity(), -2);
}

TEST_F(SandboxScreen, AFriendsSettingsComeIntoTheRangesOfTheSliders) {
    Ref<SandboxManager> sandbox = SandboxManager::Instance();
    SandboxSettingsModel& wild = sandbox->CurrentSandboxSettingsModel;
    wild.GameScale = 99;
    wild.ActiveBoxSpawnerIndices = {-1, 0, 50};
    wild.SelectedBoxTypes = {static_cast<BoxType>(77)};
    wild.Gravity = 3;
    wild.IronCladChance = 9;
    wild.TimeScale = -4;
    wild.BoxScale = 1000;
    wild.WeaponLevels = {INT_MAX};
    sandbox->LoadGeneralSandboxSettings();
    sandbox->LoadWeaponSandboxSettings();
    popup->RefreshGeneralSettings();
    SandboxSettingsModel now = SandboxManager::GetSandboxSettingsModel();
    EXPECT_EQ(now.GameScale, 7);
    EXPECT_FLOAT_EQ(now.Gravity, -3);
    EXPECT_FLOAT_EQ(now.IronCladChance, 1);
    EXPECT_FLOAT_EQ(now.TimeScale, 0.2f);
    EXPECT_FLOAT_EQ(now.BoxScale, 2.5f);

    sandbox->GameResume();
    Until([] { return !Waves()->BoxesInAir().empty(); });
    ASSERT_EQ(Waves()->BoxesInAir().size(), 1);
    EXPECT_EQ(Waves()->BoxesInAir()[0]->Type(), BoxType::Default);
}

TEST_F(SandboxScreen, ASetUpKeepsItsNameAndComesBackWhole) {
    OpenTab(3);
    Ref<LoadoutSlot> shelf = Part<LoadoutSlot>("setup-2");
    auto name = [&](const std::string& text) {
        shelf->EditLoadoutName();
        Ref<InputField> field = shelf->object->FindChild("typing")->Find<InputField>();
        field->SetText(text);
        field->object->SetActive(false);
        return Records::Load<SandboxLoadoutModel>(Keys::SANDBOX_LOADOUTS[1]);
    };
    EXPECT_EQ(name("  ").loadoutName, "Loadout 2");
    EXPECT_EQ(name(" Rain ").loadoutName, "Rain");
    EXPECT_FALSE(name("Rain").sandboxSettingsModel);

    Part<Slider>("gravity")->SetValue(5);
    shelf->OnSaveLoadoutButtonClicked();
    Part<Slider>("gravity")->SetValue(1);
    shelf->OnLoadLoadoutButtonClicked();
    EXPECT_FLOAT_EQ(GravityManagerBase::Instance()->Gravity(), -5);
    EXPECT_FLOAT_EQ(Part<Slider>("gravity")->Value(), 5);
    EXPECT_EQ(Records::Load<SandboxLoadoutModel>(Keys::SANDBOX_LOADOUTS[1]).loadoutName, "Rain");
}

TEST_F(SandboxScreen, AWeaponGoesIntoTheChosenPlaceAtTheChosenLevel) {
    OpenTab(1);
    Ref<WeaponData> pistol = Database::DefaultWeapon();
    SandboxManager::NotifyWeaponSlotChanged(1);
    Ref<InventoryWeaponElementSandbox> tile;
    for (auto each : popup->object->FindAllInChildren<InventoryWeaponElementSandbox>()) {
        if (each->AssignedWeaponData() == pistol) tile = each;
    }
    tile->OnButtonClick();
    host.Frame();
    Part<Button>("select-button-sandbox")->Click();
    EXPECT_EQ(SandboxSlots::SkinAt(1), pistol->GetDefaultWeaponCustomization());
    for (int i = 0; i < 20; i++) {
        host.Run(0.1);
        Part<Button>("plus")->Click();
    }
    EXPECT_EQ(SandboxWeaponManager::Instance()->GetSandboxWeaponLevel(1), pistol->GetLevelable()->MaxLevel());
}

}  // namespace
}  // namespace Zandrel
