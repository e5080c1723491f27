#include <gtest/gtest.h>

#include "engine/Controls.h"
#include "engine/Renderer.h"
#include "game/collection/Database.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/ConfirmPopup.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/LevelDisplay.h"
#include "game/menu/sandbox/DeepLinkManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "tests/Round.h"

namespace Zandrel {

class WishingPopup : public UIPopup {
public:
    bool row = true, gold = false, level = false;
    bool ShowAdditionalOverlays() const override { return row; }
    bool ShowGoldDisplay() const override { return gold; }
    bool ShowLevelDisplay() const override { return level; }
    EDITOR_FIELDS(WishingPopup, UIPopup, row, gold, level)
};
COMPONENT(WishingPopup);

namespace {

struct Popups : Loudspeaker, Round {
    Ref<DisplayManager> displays = DisplayManager::Instance();

    static Ref<WishingPopup> Template(bool row, bool gold, bool level) {
        Ref<WishingPopup> popup = World::Create("popup")->Add<WishingPopup>();
        std::tie(popup->row, popup->gold, popup->level) = std::tie(row, gold, level);
        return popup;
    }
    /// Does it, and says whether the sound is heard at once.
    template <class F>
    static bool IsHeard(const std::string& name, F action) {
        Sounds()->StopAllGameplaySounds();
        action();
        auto all = World::FindAll<AudioSource>();
        return std::any_of(all.begin(), all.end(),
                           [&](auto& each) { return each->IsPlaying() && each->sound->Name() == name; });
    }
    void ExpectOnTop(Ref<WishingPopup> top, const std::vector<Ref<WishingPopup>>& opened) const {
        for (Ref<WishingPopup> each : opened) {
            if (each) EXPECT_EQ(Canvas::Of(*each->object)->order >= Renderer::kAboveBlur, each == top);
        }
        EXPECT_EQ(Renderer::Blur() > 0, static_cast<bool>(top));
        EXPECT_EQ(displays->goldDisplay->object->FindInParents<Canvas>()->IsActiveAndEnabled(), top && top->row);
        if (!top || !top->row) return;
        EXPECT_EQ(displays->goldDisplay->object->IsActive(), top->gold);
        EXPECT_EQ(displays->levelDisplay->object->IsActive(), top->level);
    }
};

TEST_F(Popups, TheTopOneDecidesInWhateverOrderTheyClose) {
    std::vector<Ref<WishingPopup>> templates{Template(true, true, false), Template(false, true, true),
                                             Template(true, false, true)};
    GameManager::Instance()->GameEnd();
    std::vector<size_t> order{0, 1, 2};
    do {
        std::vector<Ref<WishingPopup>> opened;
        for (Ref<WishingPopup> each : templates) {
            EXPECT_TRUE(IsHeard("popup", [&] { opened.push_back(displays->CreatePopup(each)); }));
            host.Run(0.3);
            ExpectOnTop(opened.back(), opened);
        }
        for (size_t next : order) {
            EXPECT_TRUE(IsHeard("click_back", [&] { opened[next]->Close(); }));
            host.Run(0.3);
            auto top = std::find_if(opened.rbegin(), opened.rend(), [](auto& each) { return static_cast<bool>(each); });
            ExpectOnTop(top == opened.rend() ? Ref<WishingPopup>() : *top, opened);
        }
    } while (std::next_permutation(order.begin(), order.end()));
}

TEST_F(Popups, TheyGrowAndTheirButtonsSoundWhileTheGameIsPaused) {
    Clock::SetTimeScale(0);
    std::string answers;
    Ref<ConfirmPopup> popup =
        displays->CreatePopup(Content::Template("templates/popups/confirm")->Find<ConfirmPopup>());
    popup->Initialize(Always([&](bool yes) { answers += yes ? "yes " : "no "; }), LocalizedString("error.connection"));
    Ref<Object> panel = popup->object->FindChild("panel");
    host.Frame();
    EXPECT_LT(panel->Scale().x, 1);
    host.Run(1);
    EXPECT_EQ(panel->Scale().x, 1);
    EXPECT_EQ(popup->object->FindChild("panel/question")->Find<Label>()->Text(),
              LocalizedString("error.connection").Value());
    EXPECT_TRUE(IsHeard("click", [&] {
        for (const char* button : {"panel/no", "panel/yes"}) popup->object->FindChild(button)->Find<Button>()->Click();
    }));
    EXPECT_EQ(answers, "no ");
}

TEST_F(Popups, AHighlightedThingFollowsItsPlaceAndLeavesWithItsScreen) {
    Ref<Object> list = World::Create("list"), first = World::Create("first", list),
                second = World::Create("second", list);
    bool told = false;
    Rectangle leftEnd{.anchorMin = {0, 0.5f}, .anchorMax = {0, 0.5f}};
    for (Ref<Object> each : {list, first, second}) each->SetRectangle(leftEnd);
    host.Frame();
    displays->HighlightElement(first, 0.3f, 0.1f);
    list->SetPosition({2, 1});  // scrolled
    list->SetSize({4, 4});      // as the window grows
    host.Run(0.2);
    EXPECT_NE(first->Parent(), list);
    EXPECT_NEAR(first->Position().x, 0, 1e-4);
    displays->DisableHighlight(0.2f, Always([&] { told = true; }));
    host.Run(0.1);
    displays->HighlightElement(second, 0.3f, 0.1f);  // before the other has left
    EXPECT_TRUE(told);
    EXPECT_EQ(first->Parent(), list);
    host.Frame();
    EXPECT_NEAR(first->LocalPosition().x, -2, 1e-4);
    host.Run(1);
    EXPECT_NE(second->Parent(), list);
    engine::Scenes::Load("Menu");
    host.Run(0.1);
    EXPECT_FALSE(second);
}

/// An answer of the store, for example, that comes late.
TEST_F(Popups, OneThatComesOverARunningGameHoldsIt) {
    auto answer = [&] { return displays->CreateTextPopup("not bought", true); };
    Ref<TextPopupUI> first = answer(), second = answer();
    host.Run(0.1);
    EXPECT_TRUE(GameManager::IsPaused);
    first->Close();
    host.Run(5);
    EXPECT_FALSE(GameManager::GameRunning);
    second->Close();
    host.Run(1);
    EXPECT_FALSE(GameManager::GameRunning) << "there is a countdown";
    answer()->Close();
    host.Run(0.5);
    EXPECT_EQ(Renderer::Blur(), 0) << "in which the player sees where the boxes are";
    host.Run(4);
    EXPECT_TRUE(GameManager::GameRunning);

    GameManager::Instance()->GameEnd();
    SandboxManager::StartSandboxScene(Scenes::Menu, false);
    host.Run(1);
    EXPECT_TRUE(SandboxManager::SandboxModePaused);
    first = answer();
    host.Run(1);
    EXPECT_FALSE(SandboxManager::SandboxModePaused);
    first->Close();
    host.Run(1);
    EXPECT_FALSE(SandboxManager::SandboxModePaused) << "here, too";
    host.Run(4);
    EXPECT_TRUE(SandboxManager::SandboxModePaused);
}

TEST_F(Popups, NoneFollowsIntoThePlayground) {
    Ref<UIPopup> text = PopupsUI::GetPopupUI(PopupsUI::Type::TextPopup);
    displays->CreatePopup(text);
    SandboxManager::StartSandboxScene(Database::DefaultWeapon(), Scenes::Menu);
    displays->CreatePopup(text);  // an answer that comes late
    while (SceneFadeManager::currentlyFading) host.Frame();
    host.Run(0.1);
    EXPECT_EQ(displays->NumberOfPopupsShowing(), 0);

    // Nor what was open in its pause when a friend's link leads to its settings.
    SandboxManager::Instance()->GamePauseWithPauseScreen();
    displays->CreatePopup(text);
    DeepLinkManager::Instance()->HandleDeepLink("https://www.zandrel.example/Zandrel/sandbox?loadout=torn");
    host.Run(0.1);
    EXPECT_EQ(displays->NumberOfPopupsShowing(), 2);  // they and the answer
}

TEST_F(Popups, WhatThePlayerLeavesBehindWaitsAtHome) {
    GameManager::Instance()->GamePauseWithPauseScreen();
    PopupQueueItem text{PopupsUI::GetPopupUI(PopupsUI::Type::TextPopup)};
    MenuPopupQueue::ShowHere({text, text});
    for (auto [scene, popups] : {std::pair(Scenes::ClassicGameMode, 0), {Scenes::Menu, 1}}) {
        SceneFadeManager::Instance()->FadeToScene(scene);
        displays->CreatePopup(text.Popup);  // an answer that comes late
        while (SceneFadeManager::currentlyFading) host.Frame();
        host.Run(0.1);
        EXPECT_EQ(displays->NumberOfPopupsShowing(), popups) << NameOf(scene);
    }
}

/// How many there are of each class. Sources of sounds are kept: as many as have ever been heard at once.
std::map<std::string_view, int> Census() {
    std::map<std::string_view, int> all;
    for (Ref<Component> each : World::FindAll<Component>(true)) all[each->GetClass().name]++;
    all.erase("AudioSource");
    return all;
}

/// As the player does it, with all fades and farewells.
void GoTo(Host& host, Scenes scene) {
    if (SandboxManager::SandboxModeActive) {
        SandboxManager::Instance()->CloseSandboxScene();
    } else {
        if (GameManager::Instance()) {
            Sounds()->LoopAudioClip(Sound::Named("flame_loop"));
            GameManager::Instance()->GameEnd();
        }
        if (scene == Scenes::SandboxScene) {
            SandboxManager::StartSandboxScene(Scenes::Menu, false);
        } else {
            SceneFadeManager::Instance()->FadeToScene(scene);
        }
    }
    while (SceneFadeManager::currentlyFading) host.Frame();
    host.Run(0.5);
    DisplayManager::Instance()->RemoveAllPopups();
}

TEST_F(Popups, AHundredScenesLeaveNothingBehind) {
    std::map<std::string_view, int> first;
    for (int i = 1; i <= 20; i++) {
        for (Scenes scene : {Scenes::ClassicGameMode, Scenes::Interlude_ComboMode, Scenes::ComboMode,
                             Scenes::SandboxScene, Scenes::Menu})
            GoTo(host, scene);
        ASSERT_EQ(engine::Scenes::ActiveName(), "Menu");
        if (i == 2) first = Census();
    }
    host.Run(2);
    EXPECT_EQ(Census(), first);
    EXPECT_EQ(Loudspeaker::Heard(), "music_menu");
}

}  // namespace
}  // namespace Zandrel
