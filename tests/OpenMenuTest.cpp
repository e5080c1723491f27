#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Label.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

/// What may happen while the menu is open.
struct Change {
    const char* name;
    void (*happen)(Menu&);
};
const Change kChanges[] = {
    {"another weapon is taken, from the other path",
     [](Menu&) {
         Ref<WeaponData> weapon = SpecialLevelManager::Instance()->GetNextWeaponToUnlock();
         weapon->SaveAsUnlocked();
         weapon->SaveAsSelected();
     }},
    {"the best weapon is upgraded",
     [](Menu&) {
         Ref<WeaponData> best = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon();
         best->GetWeaponLevelable()->SetCurrentLevel(4);
     }},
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
         for (const char* network : {"none", "on"}) {
             menu.Answer("network", network);
             App::SetPaused(true);
             App::SetPaused(false);
             menu.host.Run(1);
             if (network == std::string("none")) menu.GoTo(static_cast<int>(Scenes::Menu));
         }
     }},
};

struct OpenMenu : Menu {
    /// Every text and picture of each tab when the player comes to it, but for its clocks.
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
            ForTree(*World::Top()->FindChild("tabs")->FindChild(name), [&](Object& each) {
                if (!each.IsActive() || each.Name() == "time" || each.Name() == "below") return false;
                if (Ref<Label> label = each.Find<Label>()) shown.insert(each.Path() + ": " + label->Text());
                if (Ref<Image> image = each.Find<Image>(); image && image->picture)
                    shown.insert(each.Path() + ": " + image->picture->path);
                return true;
            });
        }
        return shown;
    }
};

TEST_F(OpenMenu, ShowsWhatANewOneShows) {
    for (const Change& change : kChanges) {
        SCOPED_TRACE(change.name);
        Start(6, [] { Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 10).ToUnix()); });
        CloseAll();
        change.happen(*this);
        std::multiset<std::string> open = Shown(), differences;
        GoTo(static_cast<int>(Scenes::Menu));
        CloseAll();
        std::multiset<std::string> fresh = Shown();
        std::ranges::set_symmetric_difference(open, fresh, std::inserter(differences, differences.end()));
        EXPECT_THAT(differences, testing::IsEmpty());
    }
}

}  // namespace
}  // namespace Zandrel
