#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Animator.h"
#include "engine/Skeleton.h"
#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;
using testing::ElementsAre;

namespace {

/// Notes what clips call.
class ClipWitness : public Component {
public:
    std::vector<std::string> heard;

private:
    void First() { heard.push_back("first"); }
    void Last() { heard.push_back("last"); }
    EDITOR_FIELDS(ClipWitness, Component)
    OPERATIONS(First, Last)
};
COMPONENT(ClipWitness);

struct ClipTest : FolderTest {
    ClipTest() {
        std::filesystem::create_directories(folder);
        std::filesystem::copy_file(std::filesystem::path(before) / "pictures.json", folder + "/pictures.json");
    }
    /// In a world of its own.
    Ref<Object> Show(const std::string& component, const std::string& clips) {
        World::Clear();
        Content::Clear();
        Write("scenes/index", "{}");
        Write("animations/test", R"({ "clips": )" + clips + "}");
        Write("templates/moved", R"({ "clipWitness": {}, ")" + component + R"(": { "clips": "animations/test" } })");
        return Instantiate(Content::Template("templates/moved"));
    }
};

const char* kFigure = R"({
    "aim": { "keys": { "a": { "angle": [[0, 0], [1, 90]] } }, "events": [[0, "first"], [1, "last"]] },
    "spin": { "keys": { "a": { "angle": [[0, 0], [0.5, 360]] } }, "events": [[0, "spins"]] } })";

}  // namespace

TEST_F(ClipTest, EventsAreCalledOnceHoweverLongTheFrames) {
    for (double frame : {1 / 120.0, 1 / 16.0, 0.1}) {
        Ref<Object> moved =
            Show("animator", R"({ "start": { "events": [[0, "ClipWitness.First"], [0.25, "ClipWitness.Last"]] } })");
        for (int i = 0; i < 100; i++) host.Frame(frame);
        EXPECT_THAT(moved->Find<ClipWitness>()->heard, ElementsAre("first", "last")) << frame;
    }
}

TEST_F(ClipTest, ATriggerSetInTheFrameOfActivationCounts) {
    Ref<Object> moved = Show("animator", R"({ "start": { "keys": { ".": { "angle": [[0, 0], [1, 5]] } } },
        "hit": { "events": [[0.02, "ClipWitness.First"]] } })");
    moved->Find<Animator>()->SetTrigger("hit");
    host.Run(0.1);
    EXPECT_THAT(moved->Find<ClipWitness>()->heard, ElementsAre("first"));
}

TEST_F(ClipTest, AQueuedClipCanBeginBeforeTheEndOfTheOneBeforeIt) {
    struct Case {
        float delay;
        double starts;
    };
    for (auto [delay, starts] : {Case{-0.9f, 0.1}, Case{0, 1}, Case{0.3f, 1.3}}) {
        Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
        figure->Play(0, "aim");
        figure->Queue(0, "spin", true, delay);
        double began = -1, now = 0;
        figure->onEvent.Add(Always([&](int, const std::string& name) {
            if (name == "spins" && began < 0) began = now;
        }));
        for (; now < 2; now += 1 / 120.0) host.Frame();
        EXPECT_NEAR(began, starts, 0.03) << "delay " << delay;
    }
}

TEST_F(ClipTest, ADelayAlsoHoldsOnAnEmptyTrack) {
    Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
    figure->Queue(1, "spin", true, 0.3f);
    int heard = 0;
    figure->onEvent.Add(Always([&](int, const std::string&) { heard++; }));
    host.Run(0.2);
    EXPECT_EQ(heard, 0);
    host.Run(0.2);
    EXPECT_EQ(heard, 1);
}

TEST_F(ClipTest, ASkeletonReportsEachEventOnceHoweverLongTheFrames) {
    for (double frame : {1 / 120.0, 1 / 16.0, 0.1}) {
        Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
        std::vector<std::string> heard;
        figure->onEvent.Add(Always([&](int, const std::string& name) { heard.push_back(name); }));
        figure->Play(0, "aim");
        for (int i = 0; i < 150; i++) host.Frame(frame);
        EXPECT_THAT(heard, ElementsAre("first", "last")) << frame;
    }
}

TEST_F(ClipTest, ALoopReportsItsEventsInEveryRound) {
    Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
    int heard = 0;
    figure->onEvent.Add(Always([&](int, const std::string&) { heard++; }));
    figure->Play(0, "spin", true);
    host.Run(1.75);
    EXPECT_EQ(heard, 4);
}

TEST_F(ClipTest, AnEventMayPlayAnotherClipOnItsTrack) {
    Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
    figure->onEvent.Add(Always([&](int track, const std::string& name) {
        if (name == "first") figure->Play(track, "spin", true);
    }));
    figure->Play(0, "aim");
    host.Run(0.3);
    ASSERT_TRUE(figure->Current(0));
    EXPECT_EQ(figure->Current(0)->clip, "spin");
}

TEST_F(ClipTest, AnEventMayQueueClipsBehindItsOwn) {
    Ref<Skeleton> figure = Show("skeleton", kFigure)->Find<Skeleton>();
    figure->onEvent.Add(Always([&](int track, const std::string& name) {
        for (int i = 0; name == "last" && i < 8; i++) figure->Queue(track, "spin");
    }));
    figure->Play(0, "aim");
    host.Run(1.2);
    ASSERT_TRUE(figure->Current(0));
    EXPECT_EQ(figure->Current(0)->clip, "spin");
}
