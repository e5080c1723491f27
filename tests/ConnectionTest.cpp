#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Input.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/ads/AdManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

TEST_F(Menu, AButtonThatNeedsTheNetworkClicksOnceThatIsThere) {
    Start();
    CloseAll();
    Ref<Object> screen = World::Create("screen"), place = World::Create("button", screen);
    screen->SetRectangle({});
    place->SetRectangle({});
    screen->Add<Canvas>()->order = 50;
    Ref<Button> button = place->Add(*engine::Class::Find("ConnectionCheckButton")).As<Button>();
    int clicks = 0;
    button->onClick.Add(Always([&] { clicks++; }));
    auto tap = [&] {
        host.Frame();
        Input::FingerDown(1, Canvas::Of(*place)->LocalToPixel({}, *place));
        host.Frame();
        Input::FingerUp(1);
        host.Run(0.5);
    };
    tap();
    EXPECT_EQ(clicks, 1);
    Answer("network", "off");
    tap();
    Ref<ConnectionErrorPopup> popup = World::FindAll<ConnectionErrorPopup>().at(0);
    EXPECT_EQ(clicks, 1);
    Answer("network", "on");
    popup->TryReconnect();
    host.Run(0.5);
    EXPECT_EQ(clicks, 2);
}

/// Such as by a friend's link.
TEST_F(Menu, WhoLeavesWhileSomethingLoadsIsNotToldTheOutcome) {
    const struct {
        const char *service, *answer;
        void (*begin)();
    } cases[] = {
        {"ad-load", "never", [] { AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::FreePath, [] {}); }},
        {"network", "late 2 off", [] { NetworkManager::Instance()->ForceConnectionWithLoadingPopup(false, {}); }},
        {"network", "late 2 off", [] { ValidatedDateProvider::Instance()->FetchValidDate(true, true, true); }},
        {"signin", "late 2 off", [] { GameServicesManager::Instance()->AttemptToReauthenticate(); }},
    };
    for (auto& each : cases) {
        for (bool stays : {true, false}) {
            Answer(each.service, each.service == std::string("network") ? "" : each.answer);
            Start();
            CloseAll();
            Answer(each.service, each.answer);
            each.begin();
            host.Run(0.1);
            ASSERT_TRUE(World::Find<LoadingPopup>()) << each.service;
            if (!stays) SandboxManager::StartSandboxScene(Scenes::Menu, false);
            host.Run(12);
            EXPECT_EQ(DisplayManager::Instance()->IsPopupShowing(), stays) << each.service;
        }
        Answer(each.service, "");
    }
}

TEST_F(Menu, TheLastScreenOfThePlatformThatWasAskedForOpensOnceThePlayerIsSignedIn) {
    for (auto [answer, opens] : {std::pair("late 2 on", true), {"late 2 off", false}, {"never", false}}) {
        Answer("signin", "off");
        Start();
        CloseAll();
        Answer("signin", answer);
        Ref<GameServicesManager> services = GameServicesManager::Instance();
        services->ShowAllLeaderboards();
        services->ShowNativeAchievementsUI();
        EXPECT_TRUE(services->IsConnecting());
        host.Run(12);
        EXPECT_FALSE(services->IsConnecting());
        EXPECT_EQ(DisplayManager::Instance()->IsPopupShowing(), !opens) << answer;  // that it didn't work
        Ref<Object> screen = World::PersistentTop()->FindChild("dialog");
        ASSERT_EQ(static_cast<bool>(screen), opens) << answer;
        if (!opens) continue;
        EXPECT_EQ(screen->FindInChildren<Label>()->Text(), "Feats");
        screen->FindInChildren<Button>()->Click();
        host.Run(0.1);
        EXPECT_FALSE(World::PersistentTop()->FindChild("dialog"));
    }
}

}  // namespace
}  // namespace Zandrel
