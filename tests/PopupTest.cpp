#include <gtest/gtest.h>

#include "engine/Renderer.h"
#include "game/economy/PlayerLevelManager.h"
#include "game/foundation/AudioManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/GenericPopups.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct Popups : Round {};

TEST_F(Popups, TheTopOneIsSharpAlsoAfterALowerOneHasGone) {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    std::vector<Ref<TextPopupUI>> opened;
    for (const char* text : {"one", "two", "three"}) opened.push_back(displays->CreateTextPopup(text, true));
    Clock::SetTimeScale(0);  // popups go on while the game is paused
    host.Run(1);
    float blur = Renderer::Blur();
    EXPECT_GT(blur, 0);
    opened[1]->Close();
    host.Run(1);
    EXPECT_FALSE(opened[1]);
    EXPECT_EQ(displays->NumberOfPopupsShowing(), 2);
    EXPECT_GT(Canvas::Of(*opened[2]->object)->order, Canvas::Of(*opened[0]->object)->order);
    EXPECT_EQ(Renderer::Blur(), blur);
    opened[2]->Close();
    host.Run(1);
    EXPECT_GE(Canvas::Of(*opened[0]->object)->order, Renderer::kAboveBlur);
    opened[0]->Close();
    host.Run(1);
    EXPECT_EQ(Renderer::Blur(), 0);
}

TEST_F(Popups, AHundredScenesLeaveOneManagerOfEachKind) {
    auto count = [] {
        int all = 0;
        for (Object* top : World::Tops()) ForTree(*top, [&](Object&) { return ++all > 0; });
        return all;
    };
    int objects = 0;
    for (int i = 0; i < 100; i++) {
        engine::Scenes::Load(i % 2 ? "ClassicGameMode" : "Menu");
        host.Run(0.2);
        if (i == 9) objects = count();
    }
    EXPECT_LE(count(), objects + 2);  // a box may fly by
    EXPECT_EQ(World::FindAll<DisplayManager>().size(), 1u);
    EXPECT_EQ(World::FindAll<AudioManager>().size(), 1u);
    EXPECT_EQ(World::FindAll<PlayerLevelManager>().size(), 1u);
}

}  // namespace
}  // namespace Zandrel
