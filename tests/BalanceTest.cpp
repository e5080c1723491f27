#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/balances/GoldManager.h"
#include "game/menu/path/WeaponPathManager.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/LevelDisplay.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;

/// The balances of the real game on an empty screen.
struct Balances : testing::Test {
    Host host;
    Ref<Object> screen;

    void Start(int gold, int level, float xp) {
        DataManager::Save(gold, DataManagerKeys::COINS);
        DataManager::Save(level, DataManagerKeys::PLAYER_LEVEL);
        DataManager::Save(xp, DataManagerKeys::PLAYER_LEVEL_XP);
        engine::Scenes::Load(0);
        for (int i = 0; i < 2000 && !PlayerLevelManager::IsInitialized; i++) host.Frame();
        engine::Scenes::Load("HeavyObjects");  // sounds
        host.Run(0.1);
        screen = World::Create("screen");
        screen->Add<Canvas>();
    }
    template <class T>
    Ref<T> Show(const std::string& widget) {
        Ref<T> display = Instantiate(Content::Template("templates/widgets/" + widget), screen)->Find<T>();
        host.Frame();
        return display;
    }
    static std::string Text(const Component& display, const char* label) {
        return display.object->FindChild(label)->Find<Label>()->Text();
    }
};

TEST_F(Balances, SmallChangesAreShownAtOnceAndLargeOnesCounted) {
    Start(1500, 1, 0);
    Ref<GoldDisplay> display = Show<GoldDisplay>("balance-gold-plus");
    int completed = 0;
    display->onCountCompleted.Add(Always([&] { completed++; }));
    Ref<GoldManager> gold = GoldManager::Instance();
    EXPECT_EQ(Text(*display, "amount"), "1,500");
    gold->AddValue(9, true);
    EXPECT_EQ(Text(*display, "amount"), "1,509");
    EXPECT_EQ(completed, 1);

    gold->RemoveValue(509);
    host.Run(0.5);
    std::string halfWay = Text(*display, "amount");
    EXPECT_LT(halfWay, "1,509");
    EXPECT_GT(halfWay, "1,000");
    EXPECT_EQ(completed, 1);
    host.Run(0.6);
    EXPECT_EQ(Text(*display, "amount"), "1,000");
    EXPECT_EQ(completed, 2);

    display->FreezeDisplay(900, display);
    gold->AddValue(50, true);
    host.Run(1);
    EXPECT_EQ(Text(*display, "amount"), "900");
    display->UnfreezeDisplay(display);
    host.Run(1.1);
    EXPECT_EQ(Text(*display, "amount"), "1,050");
}

struct LevelBar : Balances {
    std::vector<int> passed;
    int completed = 0;

    Ref<PlayerLevelDisplay> ShowBar() {
        Ref<PlayerLevelDisplay> bar = Show<PlayerLevelDisplay>("level-bar");
        bar->onAnimationLevelUp.Add(Always([this, bar] { passed.push_back(bar->AnimationCurrentLevel()); }));
        bar->onAnimationCompleted.Add(Always([this] { completed++; }));
        return bar;
    }
};

TEST_F(LevelBar, FillsLevelByLevelFromWhatWasThereBefore) {
    Start(0, 3, 50);
    Ref<PlayerLevelDisplay> bar = ShowBar();
    EXPECT_EQ(Text(*bar, "track/progress"), "50/200");
    bar->StartAnimationMode(3, 50, false, bar);
    PlayerLevelManager::Instance()->AddXP(150 + 260 + 40);
    host.Run(0.2);
    EXPECT_EQ(Text(*bar, "track/progress"), "50/200");
    bar->AnimateToCurrentLevel(bar);
    host.Run(5);
    EXPECT_THAT(passed, ElementsAre(4, 5));
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(Text(*bar, "star/level") + " " + Text(*bar, "track/progress"), "5 40/320");
}

TEST_F(LevelBar, WhoeverWaitsForItGoesOnAlsoWhenItDisappearsOrIsFullAlready) {
    Start(0, 3, 50);
    Ref<PlayerLevelDisplay> bar = ShowBar();
    bar->StartAnimationMode(2, 0, false, bar);
    bar->AnimateToCurrentLevel(bar);
    host.Run(0.1);
    bar->object->SetActive(false);
    EXPECT_EQ(completed, 1);
    bar->StartAnimationMode(2, 0, false, bar);
    bar->AnimateToCurrentLevel(bar);
    EXPECT_EQ(completed, 2);
    bar->object->SetActive(true);
    Ref<PlayerLevelManager> other = PlayerLevelManager::Instance();  // such as a reward that comes in between
    bar->StartAnimationMode(2, 0, false, bar);
    bar->StartAnimationMode(2, 0, false, other);
    bar->ForceAnimationComplete(other);
    bar->AnimateToCurrentLevel(bar);
    EXPECT_EQ(completed, 4);
    bar->StartAnimationMode(2, 0, false, bar);
    bar->AnimateToCurrentLevel(bar);
    Destroy(Ref<Object>(bar->object));
    host.Run(1);
    EXPECT_EQ(completed, 4);
}

TEST_F(LevelBar, WearsTheCrownOfAFinishedTrack) {
    Start(0, 1, 0);
    Ref<PlayerLevelManager> levels = PlayerLevelManager::Instance();
    while (levels->CurrentLevel() < levels->MaxLevel() - 1) levels->SkipLevel();
    Ref<PlayerLevelDisplay> bar = ShowBar();
    Ref<Object> crown = bar->object->FindChild("star/crown"), unknown = bar->object->FindChild("no-next");
    EXPECT_FALSE(unknown->IsActive());
    levels->SkipLevel();
    EXPECT_TRUE(unknown->IsActive());
    EXPECT_FALSE(crown->IsActive());
    EXPECT_EQ(Text(*bar, "track/progress"), "Top level");
    levels->ClaimLevelCrown();
    WeaponPathManager::OnCrownClaimed.Raise(levels->MaxLevel() + 1);
    EXPECT_TRUE(crown->IsActive());
    levels->ResetLevel();
    bar->ForceAnimationComplete(bar);
    EXPECT_FALSE(unknown->IsActive() || crown->IsActive());
}

}  // namespace
}  // namespace Zandrel
