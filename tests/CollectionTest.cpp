#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/BoxData.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/widgets/Hints.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "game/menu/home/GameModeScrollView.h"
#include "game/menu/inventory/InventoryOverview.h"
#include "game/menu/path/WeaponPathSlots.h"
#include "game/menu/shop/ShopBundle.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;

/// The screens that show what the player has.
struct Collection : Menu {
    static std::vector<std::string> Slots(size_t count) {
        std::vector<std::string> marks;
        for (Ref<WeaponPathSlot> slot : World::FindAll<WeaponPathSlot>()) {
            if (slot->WeaponPathManager()->PathType() != WeaponPathType::Standard) continue;
            auto shows = [&](const char* part) { return slot->object->FindChild(part)->IsActive(); };
            bool dark = slot->object->FindChild("card/preview")->Find<Image>()->colour != Colour{};
            marks.push_back(std::string(shows("card/owned") ? "owned " : "") + (shows("equipped") ? "equipped " : "") +
                            (shows("price") ? "price " : "") + (dark ? "dark" : ""));
            if (marks.size() == count) break;
        }
        return marks;
    }
};

TEST_F(Collection, ThePathSaysWhatIsOwnedWornAndOutOfReach) {
    Start(3);
    CloseAll();
    auto weapons = World::Find<WeaponPathManager>()->WeaponSlots();
    weapons[1]->AssignedWeaponData()->SaveAsUnlocked();
    MenuScreenTabManager::Instance()->OpenWeaponPath();
    host.Run(2);
    EXPECT_THAT(Slots(4), ElementsAre("owned equipped ", "owned ", "price ", "dark"));
    weapons[1]->AssignedWeaponData()->SaveAsSelected();
    weapons[2]->AssignedWeaponData()->SaveAsUnlocked();
    host.Frame();
    EXPECT_THAT(Slots(4), ElementsAre("owned ", "owned equipped ", "owned ", "dark"));
}

TEST_F(Collection, ThePathEndsWithACrownForWhoHasEveryWeapon) {
    Start(3);
    for (Ref<WeaponData> weapon : World::Find<WeaponPathManager>()->OrderData()->Order()) weapon->SaveAsUnlocked();
    GoTo(static_cast<int>(Scenes::Menu));
    CloseAll();
    Ref<Object> crown(World::Find<WeaponPathManager>()->AllSlots().back()->object);
    ASSERT_TRUE(crown->Find<CrownPathSlot>());
    EXPECT_TRUE(crown->Parent()->FindAllInChildren<ButtonIAP>().empty()) << "nothing is left to pay for";
    Ref<Object> claim = crown->FindChild("claim");
    EXPECT_FALSE(claim->IsActive());
    PlayerLevelManager& level = *PlayerLevelManager::Instance();
    while (level.CurrentLevel() < level.MaxLevel()) level.SkipLevel();
    host.Frame();
    EXPECT_TRUE(claim->IsActive());
}

/// As soon as he can pay for it, and then back out.
TEST_F(Collection, AFingerLeadsToTheFirstWeaponThatIsBought) {
    Start(3);
    CloseAll();
    auto target = [] {
        Ref<TapTutorial> finger = World::Find<TapTutorial>();
        return finger ? finger->object->Parent()->Name() : "";
    };
    MenuScreenTabManager::Instance()->OpenWeaponPath();
    host.Run(2);
    EXPECT_EQ(target(), "");
    GoldManager::Instance()->AddValue(1000, true);
    host.Frame();
    EXPECT_EQ(target(), "buy");
    World::Find<TapTutorial>()->object->Parent()->Find<Button>()->Click();
    host.Frame();
    EXPECT_EQ(target(), "") << "the weapon is shown";
    CloseAll();
    host.Run(1);
    EXPECT_EQ(target(), "back");
}

TEST_F(Collection, AFrameMarksWhatThePanelShows) {
    Start(5);
    CloseAll();
    MenuScreenTabManager::Instance()->OpenInventory();
    host.Run(1);
    Ref<Object> frame;
    for (Ref<Image> image : World::FindAll<Image>()) {
        if (image->object->Name() == "shown") frame = Ref<Object>(image->object);
    }
    ASSERT_TRUE(frame);
    EXPECT_TRUE(frame->Parent()->Find<InventoryOverviewWeaponElement>()->AssignedWeaponData()->IsSelected());
    Ref<InventoryOverviewBoxElement> box = World::Find<InventoryOverviewBoxElement>();
    box->OnButtonClick();
    EXPECT_EQ(frame->Parent(), Ref<Object>(box->object));
}

TEST_F(Collection, ArrowsTurnThePagesOfProperties) {
    Start(5);
    CloseAll();
    MenuScreenTabManager::Instance()->OpenInventory();
    host.Run(1);
    Ref<Object> levels(World::Find<LevelableDisplay>()->object);
    levels->FindChild("page-on")->Find<Button>()->onClick.Raise();
    host.Run(1);
    EXPECT_EQ(levels->FindChild("pages")->Find<SnapList>()->Index(), 1);
}

TEST_F(Collection, ACopycatShowsWhatItCopiesNow) {
    Start(9);
    CloseAll();
    auto weaponOf = [](auto fits) {
        std::vector<Ref<WeaponData>> all = Database::GetAllWeaponData();
        return *std::find_if(all.begin(), all.end(), fits);
    };
    Ref<WeaponData> copycat = weaponOf([](auto& each) { return each->Tier()->TierType() == TierData::Type::Dynamic; });
    copycat->SaveAsUnlocked();
    copycat->SaveAsSelected();
    auto score = [] {
        return World::Find<StatsDisplay>()->object->FindChild("track/value-now")->Find<Label>()->Text();
    };
    std::string before = score();
    weaponOf([](auto& each) { return each->RequiredPlayerLevel() == 7; })->SaveAsUnlocked();
    host.Frame();
    EXPECT_NE(score(), before);
}

/// From a screen before a round as from the menu.
TEST_F(Collection, WhoLacksSomethingIsLedToWhereItIsHad) {
    Start(5);
    for (Scenes from : {Scenes::Interlude_NormalModes, Scenes::Menu}) {
        GoTo(static_cast<int>(from));
        CloseAll();
        auto open = [](const char* popup) {
            return DisplayManager::Instance()->CreatePopup(Content::Template(popup)->Find<UIPopup>());
        };
        open("templates/popups/no-gold").As<NotEnoughGoldPopup>()->ShopButton();
        host.Run(3);
        EXPECT_EQ(MenuScreenTabManager::Instance()->ActiveTab(), Tab::Shop);
        EXPECT_FALSE(DisplayManager::Instance()->IsPopupOfTypeShowing<NotEnoughGoldPopup>());

        GoTo(static_cast<int>(from));
        CloseAll();
        open("templates/popups/no-gems").As<NotEnoughTokenPopup>()->GoToGamemode();
        host.Run(3);
        EXPECT_EQ(MenuScreenTabManager::Instance()->ActiveTab(), Tab::Menu);
        EXPECT_TRUE(World::Find<GameModeScrollView>()->IsGamemodeFocused(Gamemode::ComboMode));
    }
}

TEST_F(Collection, WhatABundleBringsIsAlwaysOnSale) {
    Start(1);
    for (Ref<WeaponCustomization> look : Database::GetAllWeaponCustomizations()) {
        if (look->IsUnlockableThroughBundle())
            EXPECT_TRUE(ShopBundleManager::Instance()->FindBundle(look->BundleProduct())) << look->Path();
    }
}

}  // namespace
}  // namespace Zandrel
