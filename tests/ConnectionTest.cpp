#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Input.h"
#include "game/foundation/online/NetworkManager.h"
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

}  // namespace
}  // namespace Zandrel
