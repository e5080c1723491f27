#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "game/foundation/Assistant.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/InstancePool.h"
#include "game/foundation/Languages.h"
#include "game/foundation/RecentLogBuffer.h"
#include "game/foundation/Timer.h"
#include "game/foundation/TimerDateTime.h"
#include "tests/Host.h"

namespace Zandrel {

class Manager : public Singleton<Manager> {
    EDITOR_FIELDS(Manager, Singleton<Manager>)
};
COMPONENT(Manager);

namespace {

struct Foundation : testing::Test {
    Host host;
};

TEST_F(Foundation, TheFirstSingletonWinsUntilItIsGone) {
    Ref<Manager> first = World::Create("first")->Add<Manager>();
    Ref<Object> second = World::Create("second");
    second->Add<Manager>();
    EXPECT_EQ(Manager::Instance(), first);
    host.Frame();
    EXPECT_FALSE(second);
    Destroy(first->object);
    host.Frame();
    EXPECT_FALSE(Manager::Instance());
    EXPECT_EQ(World::Create("third")->Add<Manager>(), Manager::Instance());
}

class Hearer : public Component {
public:
    void Hear(int amount) { heard += std::to_string(amount) + object->Name(); }
    void HearOnce(int amount) {
        Hear(amount);
        channel->UnregisterListener(this, &Hearer::HearOnce);
    }
    IntEvent* channel = nullptr;
    static inline std::string heard;
    EDITOR_FIELDS(Hearer, Component)
    OPERATIONS(Hear)
};
COMPONENT(Hearer);

TEST_F(Foundation, AChannelCallsTheLastRegisteredFirst) {
    IntEvent channel;
    Ref<Hearer> a = World::Create("a")->Add<Hearer>(), b = World::Create("b")->Add<Hearer>();
    b->channel = &channel;
    channel.RegisterListener(a.Get(), &Hearer::Hear);
    channel.RegisterListener(b.Get(), &Hearer::HearOnce);
    channel.RegisterListener(b.Get(), &Hearer::Hear);
    channel.Invoke(1);
    channel.Invoke(2);
    EXPECT_EQ(std::exchange(Hearer::heard, ""), "1b1b1a2b2a");
}

using AuthoredListener = FolderTest;
TEST_F(AuthoredListener, HearsItsChannelWhileItIsActive) {
    Write("catalogue/hits", R"({ "class": "IntEvent" })");
    Write("templates/listener", R"({
        "hearer": { "class": "Hearer" },
        "listener": { "class": "IntListener", "gameEvent": "catalogue/hits", "eventResponse": "Hearer.Hear" }
    })");
    Ref<IntEvent> hits = Content::Find<IntEvent>("catalogue/hits");
    Ref<Object> object = Instantiate(Content::Template("templates/listener"));
    hits->Invoke(1);
    object->SetActive(false);
    hits->Invoke(2);
    object->SetActive(true);
    hits->Invoke(3);
    EXPECT_EQ(std::exchange(Hearer::heard, ""), "1listener3listener");
}

TEST_F(Foundation, ThePoolHandsOutTheLastReturnedFirstAndPrunesTheIdle) {
    int destroyed = 0;
    InstancePool<Hearer> pool([] { return World::Create("item")->Add<Hearer>(); },
                              [](Ref<Hearer> item) { item->object->SetActive(true); },
                              [](Ref<Hearer> item) { item->object->SetActive(false); },
                              [&](Ref<Hearer> item) {
                                  destroyed++;
                                  if (item) Destroy(item->object);
                              },
                              4, 2, 1);
    Ref<Hearer> a = pool.Get(), b = pool.Get(), c = pool.Get();
    pool.Release(a);
    pool.Release(b);
    EXPECT_THROW(pool.Release(a), ProgramError);
    pool.Release(World::Create("stranger")->Add<Hearer>());
    EXPECT_EQ(pool.Get(), b);
    pool.Release(b);
    pool.Release(c);  // two are parked already
    EXPECT_EQ(destroyed, 1);

    Destroy(b->object);
    host.Frame();
    EXPECT_EQ(pool.Get(), a);  // b is gone
    pool.Release(a);
    Ref<Hearer> keeper = World::Create("keeper")->Add<Hearer>();
    pool.StartPruning(keeper.Get(), 0.3f);
    host.Run(0.9);
    EXPECT_TRUE(a);
    host.Run(0.4);
    EXPECT_FALSE(a);
}

TEST_F(Foundation, RepeatedActionsEndAtTheirLongestDuration) {
    Ref<Hearer> owner = World::Create("owner")->Add<Hearer>();
    int calls = 0, none = 0;
    ExtensionMethods::InvokeActionLoop(owner.Get(), 0.1f, [&] { calls++; }, 0.35f);
    ExtensionMethods::InvokeActionLoop(owner.Get(), 0.1f, [&] { none++; }, 0);
    host.Run(1);
    EXPECT_EQ(calls, 4);
    EXPECT_EQ(none, 0);
}

TEST_F(Foundation, AGateDecidesOverThoseWhoListenNow) {
    Event<int> event;
    Ref<Hearer> before = World::Create("-before ")->Add<Hearer>(), after = World::Create("-after ")->Add<Hearer>();
    event.Add(before, &Hearer::Hear);
    bool open = false;
    EventHelper::AllowBlocking(event, [&] { return open; });
    event.Add(after, &Hearer::Hear);
    event.Raise(1);
    open = true;
    event.Raise(2);
    EXPECT_EQ(std::exchange(Hearer::heard, ""), "1-after 2-before 2-after ");
}

TEST_F(Foundation, NumbersAreRoundedAndGrouped) {
    EXPECT_EQ(ExtensionMethods::FormatWithSeparators(1000000), "1,000,000");
    EXPECT_EQ(ExtensionMethods::FormatWithSeparators(-1000), "-1,000");
    EXPECT_EQ(ExtensionMethods::FormatWithSeparators(-100), "-100");
    EXPECT_EQ(ExtensionMethods::FormatWithSeparators(2.5f), "3");
    LocalizationSystem::Init("de");
    EXPECT_EQ(ExtensionMethods::FormatWithSeparators(1000000), "1.000.000");
    for (auto [value, rounded] : {std::pair{25.0f, 30}, {24.9f, 20}, {15, 20}, {4, 0}, {-17, -10}}) {
        EXPECT_EQ(Assistant::NiceRounding(value), rounded) << value;
    }
    for (auto [value, up, down] : {std::tuple{50 * 1.2f, 60, 60},
                                   {100 * 0.53f, 53, 53},
                                   {60.01f, 61, 60},
                                   {-3, -3, -3},
                                   {4e6f, 4000000, 4000000}}) {
        EXPECT_EQ(std::pair(RoundUp(value), RoundDown(value)), std::pair(up, down)) << value;
    }
    MinMaxFloat range{2, 4};
    EXPECT_EQ(range.GetValue(5, 2, 2), 2);
    EXPECT_EQ(range.GetValue(5, 0, 10), 3);
}

TEST_F(Foundation, ADeviceInAnotherLanguageSpeaksEnglish) {
    for (auto [device, language] : {std::pair{"pt_BR.UTF-8", "pt"}, {"de:fr", "de"}, {"kok_IN", "en"}, {"C", "en"}}) {
        setenv("LANGUAGE", device, 1);
        EXPECT_EQ(Languages::ConvertSystemLanguageToLanguage(), language) << device;
    }
    setenv("LANGUAGE", "en", 1);
}

TEST_F(Foundation, TheReportHasTheLatestTroubleInOrder) {
    RecentLogBuffer::Initialize();
    EXPECT_EQ(RecentLogBuffer::Dump(), "(none)");
    CLogger::Log("harmless");
    CLogger::LogWarning("look out");
    for (int i = 1; i <= 11; i++) Log::Error("e" + std::to_string(i));
    Log::Error(std::string(401, 'x'));
    std::string report = RecentLogBuffer::Dump();
    EXPECT_THAT(report, testing::Not(testing::HasSubstr("harmless")));
    EXPECT_THAT(report, testing::HasSubstr("Warning] ["));
    EXPECT_THAT(report, testing::Not(testing::HasSubstr("\x1b")));
    EXPECT_THAT(report, testing::Not(testing::HasSubstr("e2\n")));
    EXPECT_LT(report.find("look out"), report.find("e3\n"));
    EXPECT_THAT(report, testing::HasSubstr(std::string(145, 'x') + " ... " + std::string(250, 'x')));
}

TEST_F(Foundation, ACountdownLeavesNoSecondOut) {
    Ref<TimerDateTime> timer = World::Create("timer")->Add<TimerDateTime>();
    std::set<int> shown;
    timer->onTimerUpdated.Add(Always([&](double left) { shown.insert(static_cast<int>(left)); }));
    constexpr int kSeconds = 100;
    timer->StartTimer(kSeconds + 0.5);
    for (int i = 0; i < kSeconds * 60; i++) host.Frame(1 / 60.0);
    EXPECT_EQ(shown.size(), size_t{kSeconds});
}

TEST_F(Foundation, ATimerRoundsUpAndBeginsAnewWithItsOwnTime) {
    Ref<Timer> timer = World::Create("timer")->Add<Timer>();
    std::string text;
    int ended = 0;
    timer->onTimerUpdated.Add(Always([&](const std::string& now) { text = now; }));
    timer->onTimerExpired.Add(Always([&] { ended++; }));
    timer->SetDuration(29.5f);
    timer->AddTime(30);
    EXPECT_EQ(text, "01:00");
    EXPECT_FALSE(timer->IsTimerRunning());
    timer->StartTimer(0.5f);
    host.Run(0.4);
    EXPECT_EQ(text, "00:01");
    EXPECT_EQ(ended, 0);
    host.Run(0.2);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(timer->Duration(), 10);
}

TEST(DateTime, MomentsKeepTheirMeaning) {
    DateTime date = *DateTime::Parse("2026-12-22T10:00:05");
    EXPECT_EQ(date.ToText(), "2026-12-22 10:00:05");
    EXPECT_EQ(date.DayOfWeek(), 2);
    EXPECT_EQ(*DateTime::Parse("2026-12-22T12:00:05.5+02:00"), DateTime(date.AddSeconds(0.5).Ticks()));
    EXPECT_EQ(DateTime::FromUnix(0).DayText(), "1970-01-01");
    EXPECT_EQ(date.ToLocal().ToUtc().ToLocal().ToUnix(), date.ToLocal().ToUnix());
    for (const char* wrong : {"", "2026-13-01T00:00:00", "2026-02-30T00:00:00", "2026-12-22", "2026-12-22T10:00:05+2",
                              "2026-1-2 10:00", "2026-12-22 24:00", "2026-12-22T10:00:60"}) {
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
    }
}

}  // namespace
}  // namespace Zandrel
