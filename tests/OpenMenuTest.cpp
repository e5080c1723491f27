#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Label.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/widgets/TabBar.h"
#include "game/menu/MenuScreenTabManager.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

void SetNetwork(Menu& menu, const char* state) {
    menu.Answer("network", state);
    App::SetPaused(true);
    App::SetPaused(false);
    menu.host.Run(1);
}
void WaitForMidnight(Menu& menu) { menu.host.Run(65); }
void UpgradeBest(Menu&) {
    PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon()->GetWeaponLevelable()->SetCurrentLevel(
        4);
}

/// What may happen while the menu is open.
struct Change {
    const char* name;
    void (*happen)(Menu&);
    DateTime when = DateTime::Of(2026, 12, 22, 10);
};
const Change kChanges[] = {
    {"another weapon is taken, from the other path",
     [](Menu&) {
         Ref<WeaponData> weapon = SpecialLevelManager::Instance()->GetNextWeaponToUnlock();
         weapon->SaveAsUnlocked();
         weapon->SaveAsSelected();
     }},
    {"the best weapon is upgraded", UpgradeBest},
    {"a weapon is bought", [](Menu&) { PlayerLevelManager::Instance()->GetNextWeaponToUnlock()->SaveAsUnlocked(); }},
    {"a star level is reached", [](Menu&) { SpecialLevelManager::Instance()->SkipLevel(); }},
    {"everything is paid",
     [](Menu&) {
         for (auto& [name, type] : NamesOf(RewardType{})) {
             if (Ref<CurrencyBalance> balance = CurrencyBalance::Of(type)) balance->AddValue(100000, true);
         }
     }},
    {"the connection comes back",
     [](Menu& menu) {
         SetNetwork(menu, "none");
         menu.GoTo(static_cast<int>(Scenes::Menu));
         SetNetwork(menu, "on");
     }},
    {"the connection is lost", [](Menu& menu) { SetNetwork(menu, "none"); }},
    {"a day ends", WaitForMidnight, DateTime::Of(2026, 12, 22, 23, 59)},
    {"an event comes near", WaitForMidnight, DateTime::Of(2026, 12, 8, 23, 59)},
    {"an event begins", WaitForMidnight, DateTime::Of(2026, 12, 15, 23, 59)},
    {"an event ends", WaitForMidnight, DateTime::Of(2027, 1, 5, 23, 59)},
};

/// Every text and picture, but for clocks.
std::multiset<std::string> ShownIn(Ref<Object> top) {
    std::multiset<std::string> shown;
    ForTree(*top, [&](Object& each) {
        if (!each.IsActive() || each.Name() == "time" || each.Name() == "below") return false;
        if (Ref<Label> label = each.Find<Label>()) shown.insert(each.Path() + ": " + label->Text());
        if (Ref<Image> image = each.Find<Image>(); image && image->picture)
            shown.insert(each.Path() + ": " + image->picture->path);
        return true;
    });
    return shown;
}
void ExpectSame(const std::multiset<std::string>& open, const std::multiset<std::string>& fresh) {
    std::multiset<std::string> differences;
    std::ranges::set_symmetric_difference(open, fresh, std::inserter(differences, differences.end()));
    EXPECT_THAT(differences, testing::IsEmpty());
}

struct OpenMenu : Menu {
    /// Each tab when the player comes to it.
    std::multiset<std::string> Shown() {
        const std::pair<Tab, const char*> tabs[] = {
            {Tab::EventMenu, "event"},        {Tab::Shop, "shop"},
            {Tab::Inventory, "inventory"},    {Tab::SpecialWeaponPath, "star-path"},
            {Tab::WeaponPath, "weapon-path"}, {Tab::Menu, "home"}};
        std::multiset<std::string> shown;
        for (auto [tab, name] : tabs) {
            MenuScreenTabManager::Instance()->OpenTab(tab);
            host.Run(1);
            CloseAll();
            shown.merge(ShownIn(World::Top()->FindChild("tabs")->FindChild(name)));
        }
        return shown;
    }
    Ref<Object> Open(const std::string& name, int tab) {
        CloseAll();
        Ref<UIPopup> popup =
            DisplayManager::Instance()->CreatePopup(Content::Template("templates/popups/" + name)->Find<UIPopup>());
        host.Run(1);
        if (Ref<TabBar> tabs = popup->object->FindInChildren<TabBar>()) tabs->SwitchToTab(tab);
        host.Run(0.5);
        return Ref<Object>(popup->object);
    }
};

TEST_F(OpenMenu, ShowsWhatANewOneShows) {
    for (const Change& change : kChanges) {
        SCOPED_TRACE(change.name);
        Answer("network", "on");
        Start(6, [&] { Clock::SetDeviceTime(change.when.ToUnix()); });
        CloseAll();
        change.happen(*this);
        std::multiset<std::string> open = Shown();
        GoTo(static_cast<int>(Scenes::Menu));
        CloseAll();
        ExpectSame(open, Shown());
    }
}

TEST_F(OpenMenu, TheScreensBeforeARoundDoSoToo) {
    for (Scenes scene : {Scenes::Interlude_ChallengeModes, Scenes::Interlude_ComboMode}) {
        for (bool isOnline : {true, false}) {
            SCOPED_TRACE(std::string(NameOf(scene)) + (isOnline ? ", a day ends" : ", the connection comes back"));
            Start(9, [] { Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 23, 59).ToUnix()); });
            if (!isOnline) SetNetwork(*this, "none");
            GoTo(static_cast<int>(scene));
            WaitForMidnight(*this);
            SetNetwork(*this, "on");
            std::multiset<std::string> open = ShownIn(World::Top());
            GoTo(static_cast<int>(scene));
            ExpectSame(open, ShownIn(World::Top()));
        }
    }
}

TEST_F(OpenMenu, ItsPopupsDoSoToo) {
    const struct {
        const char* name;
        int tab = 0;
    } popups[] = {{"daily"},       {"free-weapons"}, {"medals", 0}, {"medals", 1}, {"missions", 0},
                  {"missions", 2}, {"multiplier"},   {"star-days"}, {"wheel"},     {"wheel-odds"}};
    for (auto [name, tab] : popups) {
        SCOPED_TRACE(name);
        Start(9, [] { Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 23, 59).ToUnix()); });
        Ref<Object> popup = Open(name, tab);
        UpgradeBest(*this);
        WaitForMidnight(*this);
        std::multiset<std::string> open = ShownIn(popup);
        ExpectSame(open, ShownIn(Open(name, tab)));
    }
}

}  // namespace
}  // namespace Zandrel
