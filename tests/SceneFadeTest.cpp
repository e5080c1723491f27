#include <gtest/gtest.h>

#include "game/foundation/SceneFadeManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct SceneFade : Round {
    static constexpr double kHalf = 0.2;  // seconds
    Ref<SceneFadeManager> fades = SceneFadeManager::Instance();
};

TEST_F(SceneFade, OnlyTheFirstOfTwoCountsAlsoInAPausedGame) {
    bool listenerMayFade = true;
    SceneFadeManager::willFadeToScene.Add(
        Always([&](Scenes) { listenerMayFade = fades->FadeToScene(Scenes::HeavyObjects); }));
    Clock::SetTimeScale(0);
    EXPECT_TRUE(fades->FadeToScene(Scenes::Menu));
    EXPECT_FALSE(fades->FadeToScene(Scenes::ClassicGameMode));
    EXPECT_FALSE(listenerMayFade);
    host.Run(2 * kHalf + 0.1);
    EXPECT_EQ(engine::Scenes::ActiveName(), "Menu");
    EXPECT_FALSE(SceneFadeManager::currentlyFading);
}

TEST_F(SceneFade, OneThatIsStoppedInTimeLoadsNothing) {
    fades->FadeToScene(Scenes::Menu);
    host.Run(kHalf / 2);
    fades->StopCurrentSceneFade();
    host.Run(1);
    EXPECT_EQ(engine::Scenes::ActiveName(), "ClassicGameMode");
    EXPECT_TRUE(fades->FadeToScene(Scenes::Menu));
}

TEST_F(SceneFade, ASceneThatIsMissingDoesntLeaveTheScreenCovered) {
    constexpr int kFree = 3;
    fades->FadeToScene(kFree);
    host.Run(2 * kHalf + 0.1);
    EXPECT_EQ(engine::Scenes::ActiveName(), "ClassicGameMode");
    EXPECT_FALSE(SceneFadeManager::currentlyFading);
    EXPECT_EQ(fades->object->FindInChildren<Image>(true)->colour.a, 0);
}

}  // namespace
}  // namespace Zandrel
