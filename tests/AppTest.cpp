#include "engine/App.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Input.h"
#include "engine/Renderer.h"
#include "engine/Window.h"
#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

/// Notes the length of each frame and what it is told about the program.
class AppWitness : public Component {
public:
    static inline std::vector<float> frames;
    static inline std::string told;

protected:
    void OnFrame() override { frames.push_back(Clock::Delta()); }
    void OnAppPaused(bool paused) override { told += paused ? "paused " : "back "; }
    void OnAppQuitting() override { told += "quitting "; }
    void OnDisposed() override { told += "disposed "; }
    void OnAppFocused(bool focused) override { told += focused ? "focused " : "unfocused "; }

private:
    EDITOR_FIELDS(AppWitness, Component)
};
COMPONENT(AppWitness);

/// Can't be touched, laid out or drawn without an exception.
class Clumsy : public Control {
public:
    static inline int thrown = 0;

protected:
    void OnPressed(Vec2) override { Throw(); }
    void OnReleased(Vec2, bool) override { Throw(); }

private:
    static void Throw() {
        thrown++;
        throw std::runtime_error("on purpose");
    }
    EDITOR_FIELDS(Clumsy, Control)
};
COMPONENT(Clumsy);
class ClumsyRow : public Arrangement {
    void Arrange(const std::vector<Object*>&) override { throw std::runtime_error("on purpose"); }
    EDITOR_FIELDS(ClumsyRow, Arrangement)
};
COMPONENT(ClumsyRow);

/// A program of one scene with a witness.
struct AppTest : FolderTest {
    AppTest() {
        Write("scenes/index", R"({ "scenes": ["first"] })");
        Write("scenes/first", R"({ "objects": { "witness": { "witness": { "class": "AppWitness" } } } })");
        AppWitness::frames.clear();
        AppWitness::told.clear();
    }
};

TEST_F(AppTest, ASceneBeginsWithAShortFrameHoweverLongItLoaded) {
    Scenes::Load(0);
    host.Frame(5);
    host.Frame(5);
    host.Frame(0.01);
    EXPECT_THAT(AppWitness::frames, testing::ElementsAre(testing::FloatEq(1 / 60.0f), 0.1f, 0.01f));
}

TEST_F(AppTest, NoFrameRunsInTheBackgroundWhileTheClockGoesOn) {
    Scenes::Load(0);
    host.Frame();
    double start = Clock::SinceStart(), game = Clock::Now(), date = Clock::DeviceTime();
    App::SetFocus(false);
    App::SetPaused(true);
    App::SetPaused(true);
    host.Run(10);
    App::SetPaused(false);
    App::SetFocus(true);
    EXPECT_EQ(AppWitness::frames.size(), 1u);
    EXPECT_EQ(Clock::Now(), game);
    EXPECT_NEAR(Clock::SinceStart() - start, 10, 1e-6);
    EXPECT_NEAR(Clock::DeviceTime() - date, 10, 1e-3);
    EXPECT_EQ(AppWitness::told, "unfocused paused back focused ");
}

TEST_F(AppTest, EverybodyMaySaveBeforeTheEnd) {
    Scenes::Load(0);
    host.Frame();
    App::Close();
    EXPECT_EQ(AppWitness::told, "paused quitting disposed ");
}

TEST_F(AppTest, ARestartLeavesNothingOfTheRunBehind) {
    auto alive = [] {
        return std::count_if(Handle::generations.begin(), Handle::generations.end(), [](auto g) { return g != 0; });
    };
    App::Restart();
    host.Frame();
    auto atLaunch = alive();
    auto firstDraws = Random::Int(0, 1'000'000);

    Ref<Object> kept = World::Create("kept");
    kept->Add<AppWitness>();
    kept->MakePersistent();
    MoveTo(kept, {9, 9}, 100).BackAndForth();
    Every(kept->Find<AppWitness>().Get(), 0, 0.1f, [] {});
    Clock::SetTimeScale(0);
    Renderer::SetBlur(1);
    MainThread::Post([] { AppWitness::told += "late"; });
    App::Restart();
    host.Frame();

    EXPECT_FALSE(kept);
    EXPECT_EQ(alive(), atLaunch);
    EXPECT_EQ(Scenes::ActiveName(), "first");
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(Renderer::Blur(), 0);
    EXPECT_EQ(AppWitness::told, "disposed disposed ");  // and nothing late
    EXPECT_EQ(Random::Int(0, 1'000'000), firstDraws);
}

TEST_F(AppTest, WhatFailsInATouchOrInTheLayoutEndsNothing) {
    Write("scenes/first", R"({ "objects": {
        "witness": { "witness": { "class": "AppWitness" } },
        "screen": { "canvas": {} },
        "row": { "in": "screen", "place": { "size": [900, 500] }, "clumsyRow": {}, "clumsy": {} },
        "inner": { "in": "row", "place": { "size": [9, 9] } },
        "last": { "in": "screen", "place": { "size": [70, 80] } }
    } })");
    Scenes::Load(0);
    host.Frame();
    int faults = Log::FaultCount();
    Input::FingerDown(1, {640, 360});
    host.Frame();
    Input::FingerUp(1);
    host.Frame();
    EXPECT_EQ(Clumsy::thrown, 2);
    EXPECT_EQ(Log::FaultCount(), faults + 2);
    EXPECT_EQ(AppWitness::frames.size(), 3u);
}

TEST_F(AppTest, ATouchOrKeyShorterThanAFrameCountsForOne) {
    Input::FingerDown(70, {1, 2});
    Input::FingerDown(71, {3, 4});
    Input::FingerUp(70);
    Input::MouseButton(true);
    Input::MouseButton(false);
    Input::KeyChanged(Key::F, true);
    Input::KeyChanged(Key::F, false);
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_TRUE(Input::Touches()[0].began);
    EXPECT_TRUE(Input::MouseHeld() && Input::MousePressed() && Input::Held(Key::F) && Input::Pressed(Key::F));

    host.Frame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].finger, 1);
    EXPECT_FALSE(Input::MouseHeld() || Input::Held(Key::F));

    Input::FingerDown(72, {5, 6});  // takes the lowest free number, behind those who are there
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_EQ(Input::Touches()[1].finger, 0);
}

TEST_F(AppTest, AFrameThatHangsKeepsTheOrderOfWhatHandsDo) {
    SDL_Init(SDL_INIT_EVENTS);
    auto add = [](Uint32 type, SDL_FingerID finger, float x) {
        SDL_Event event{};
        event.tfinger = {.type = type, .fingerId = finger, .x = x};
        SDL_PushEvent(&event);
    };
    add(SDL_FINGERDOWN, 70, 0.5f);
    add(SDL_FINGERMOTION, 70, 0.25f);
    add(SDL_FINGERUP, 70, 0.25f);
    add(SDL_FINGERDOWN, 71, 0.75f);
    std::vector<float> places;
    for (int frame = 0; frame < 3; frame++) {
        Window::ReadInput();
        places.push_back(Input::Touches().empty() ? 0 : Input::Touches()[0].place.x);
        if (frame == 1) EXPECT_EQ(Input::LastPlace(0).x, 320);
        host.Frame();
    }
    EXPECT_THAT(places, testing::ElementsAre(640, 0, 960));
    SDL_Quit();
}

TEST_F(AppTest, ControlAndVPasteOnACyrillicKeyboardToo) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_SetClipboardText("LANTERN-7");
    SDL_Event key{}, text{};
    key.key = {.type = SDL_KEYDOWN, .keysym = {SDL_SCANCODE_V, 0x43C, KMOD_LCTRL, 0}};
    text.text = {.type = SDL_TEXTINPUT, .text = "\u043C"};  // the system sends the letter all the same
    SDL_PushEvent(&key);
    SDL_PushEvent(&text);
    Window::ReadInput();
    EXPECT_EQ(Input::Typed(), "LANTERN-7");
    SDL_Quit();
}

TEST(Window, HalfAScreenKeepsWhatStandsAtItsSides) {
    Renderer::Resize(960, 1080);
    EXPECT_EQ(Renderer::Height(), 720);
    EXPECT_EQ(Renderer::PixelAt({0.5f, 0.25f}), Vec2(480, 630));
    Renderer::Resize(1280, 720);
}

}  // namespace
