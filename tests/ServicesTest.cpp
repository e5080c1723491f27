#include <gtest/gtest.h>

#include "engine/Scenes.h"
#include "services/Ads.h"
#include "services/Answers.h"
#include "services/Backend.h"
#include "services/Cloud.h"
#include "services/Consent.h"
#include "services/Dialog.h"
#include "services/Http.h"
#include "services/Leaderboards.h"
#include "services/Notifications.h"
#include "services/Purchases.h"
#include "services/Updates.h"
#include "tests/Host.h"

using namespace engine;
using namespace services;

namespace {

std::string told;

auto Told(const char* word) {
    return [word](auto&&...) { told += std::string(word) + " "; };
}
auto WhetherTold() {
    return Always([](bool good) { told += good ? "good " : "bad "; });
}
auto ErrorTold() {
    return Always([](const std::string& error) { told += error.empty() ? "good " : "bad "; });
}
auto AdErrorTold() {
    return Always([](const Ads::Error& error) { told += error ? "bad " : "good "; });
}
void OrderTold(const Purchases::Order& order, const std::string& error) {
    told += error.empty() ? order.product + " " : "bad ";
}

/// A question to the outside, and what is told after a good and after a bad answer.
struct Question {
    const char *name, *good, *bad;
    std::string goodTold, badTold;
    void (*ask)();
    double patience = 0;  ///< seconds, for who waits for it
};
const Question kQuestions[] = {
    {"signin", "on", "off", "good ", "bad ", [] { Cloud::SignIn(false, WhetherTold()); }},
    {"cloud", "on", "off", "good ", "bad ", [] { Cloud::onSynchronised.Add(WhetherTold()), Cloud::Synchronise(); }},
    {"scores", "ok", "no board", "good ", "bad ",
     [] { Leaderboards::LoadTop("board", 3, Always(Told("good")), Always(Told("bad"))); }},
    {"network", "on", "off", "204 ", "0 ",
     [] {
         Http::Get("local:/generate_204", 30,
                   Always([](const Http::Answer& a) { told += std::to_string(a.status) + " "; }));
     },
     30},
    {"ads", "ok", "blocked", "good ", "bad ", [] { Ads::Start(ErrorTold()); }},
    {"ad-load", "ok", "no fill", "good ", "bad ", [] { Ads::Load(Ads::Kind::Rewarded, AdErrorTold()); }, 30},
    {"consent", "ok", "no answer", "good ", "bad ", [] { Consent::Update(ErrorTold()); }},
    {"consent-form", "yes", "no form", "good ", "bad ", [] { Consent::ShowOptions(ErrorTold()); }},
    {"notifications", "yes", "no", "good ", "bad ",
     [] {
         Notifications::RequestPermission(Always([](Notifications::Permission permission) {
             told += permission == Notifications::Permission::Authorized ? "good " : "bad ";
         }));
     }},
    {"backend", "0", "7", "good ", "bad ",
     [] { Backend::Check(Always([](int code) { told += code ? "bad " : "good "; })); }},
    {"settings", "ok", "no answer", "good ", "bad ", [] { Backend::FetchSettings(3000, WhetherTold()); }},
    {"update", "there", "none", "good ", "bad ", [] { Updates::Check(WhetherTold()); }},
    {"gaming-services", "ok", "down", "good ", "bad ", [] { Purchases::Prepare(ErrorTold()); }},
    {"store", "ok", "closed", "good ", "bad ",
     [] {
         Purchases::onConnected.Add(Always(Told("good"))), Purchases::onDisconnected.Add(Always(Told("bad"))),
             Purchases::Connect();
     },
     30},
    {"products", "ok", "unknown", "good ", "bad ",
     [] {
         Purchases::onFetched.Add(Always(Told("good"))), Purchases::onFetchFailed.Add(Always(Told("bad"))),
             Purchases::Fetch({});
     },
     30},
    {"purchase", "yes", "declined", "order ", "bad ",
     [] {
         Purchases::onPending.Add(
             Always([](const Purchases::Order& order) { told += order.transaction.substr(0, 5) + " "; }));
         Purchases::onFailed.Add(Always(OrderTold)), Purchases::Buy("tickets_1", "1.99 €");
     },
     30},
    {"confirm", "ok", "refused", "pass ", "bad ",
     [] { Purchases::onConfirmed.Add(Always(OrderTold)), Purchases::Confirm({"pass", "order-1"}); }},
};

std::string After(const Question& question, const std::string& answer, double seconds) {
    Host host;
    told.clear();
    Answers::Set(question.name, answer);
    question.ask();
    EXPECT_EQ(told, "") << question.name << " answers in the same frame";
    host.Run(seconds);
    Answers::Set(question.name, "");
    return told;
}

TEST(ServicesTest, EveryServiceCanBeMadeToAnswerWellBadlyLateTwiceAndNever) {
    for (const Question& each : kQuestions) {
        SCOPED_TRACE(each.name);
        std::string good = each.good;
        EXPECT_EQ(After(each, good, 0.1), each.goodTold);
        EXPECT_EQ(After(each, each.bad, 0.1), each.badTold);
        EXPECT_EQ(After(each, "late 2 " + good, 1.9), "");
        EXPECT_EQ(After(each, "late 2 " + good, 2.1), each.goodTold);
        EXPECT_EQ(After(each, "twice " + good, 0.1), each.goodTold + (each.patience > 0 ? "" : each.goodTold));
        EXPECT_EQ(After(each, "never", 5), "");
        if (each.patience > 0) EXPECT_EQ(After(each, "late 40 " + good, 41), each.badTold);
    }
}

/// That of the advertisement on the screen, once it has been watched.
Ref<Button> CloseButton() {
    Ref<Button> close;
    for (Object* top : World::Tops()) {
        ForTree(*top, [&](Object& each) {
            if (each.Name() == "close" && each.IsActive()) close = each.Find<Button>();
            return true;
        });
    }
    return close;
}

/// Watches an advertisement to its end and closes it.
std::string Watch(const char* name, const char* answer) {
    Host host;
    Scenes::Load("HeavyObjects");  // buttons sound
    host.Run(1);
    told.clear();
    Answers::Set(name, answer);
    Ads::ShowLoaded(Ads::Kind::Rewarded, {Always(Told("opened")), Always(Told("rewarded")), AdErrorTold()});
    host.Run(6);
    Ref<Button> close = CloseButton();
    EXPECT_EQ(Clock::TimeScale() == 0, static_cast<bool>(close));
    if (close) close->onClick.Raise();
    host.Run(6);
    EXPECT_EQ(Clock::TimeScale(), 1);
    Answers::Set(name, "");
    return told;
}

TEST(ServicesTest, AnAdvertisementCanEndInEveryWay) {
    const struct {
        const char *name, *answer, *told;
    } cases[] = {
        {"ad-show", "ok", "opened rewarded good "},
        {"ad-show", "no picture", "bad "},
        {"ad-show", "never", "bad "},
        {"ad-reward", "none", "opened good "},
        {"ad-reward", "late 2", "opened good rewarded "},
        {"ad-reward", "twice", "opened rewarded rewarded good "},
        {"ad-close", "never", "opened rewarded good "},
        {"ad-close", "twice", "opened rewarded good "},
    };
    for (const auto& each : cases)
        EXPECT_EQ(Watch(each.name, each.answer), each.told) << each.name << " " << each.answer;
}

TEST(ServicesTest, AnAdvertisementIsShownAlsoWhileTheEndOfTheLastOneIsToldLate) {
    Host host;
    Scenes::Load("HeavyObjects");
    host.Run(1);
    Answers::Set("ad-close", "late 3");
    Ads::ShowLoaded(Ads::Kind::Rewarded, {});
    host.Run(6);
    CloseButton()->onClick.Raise();
    Ads::ShowLoaded(Ads::Kind::Rewarded, {});
    host.Run(4);
    EXPECT_TRUE(Ads::IsShowing(Ads::Kind::Rewarded));
    EXPECT_FALSE(Ads::IsShowing(Ads::Kind::Interstitial));
    Answers::Set("ad-close", "");
}

TEST(ServicesTest, ANoIsANo) {
    Host host;
    auto choose = [&](const char* choice) {
        Answers::Set("consent-form", choice);
        Consent::ShowOptions(ErrorTold());
        host.Run(0.1);
        return Consent::CanRequestAds();
    };
    Answers::Set("consent-region", "asked");
    Consent::Update(ErrorTold());
    host.Run(0.1);
    EXPECT_FALSE(Consent::CanRequestAds());
    EXPECT_TRUE(choose("yes"));
    EXPECT_FALSE(choose("no"));
    for (const char* name : {"consent-region", "consent-form"}) Answers::Set(name, "");
    Consent::Reset();
}

/// A scene in which the machine may ask, since buttons sound.
struct Questions : testing::Test {
    Host host;
    Questions() {
        Scenes::Load("HeavyObjects");
        host.Run(1);
        told.clear();
    }
    /// Answers the one question that is on the screen.
    void Press(const std::string& name) {
        Ref<Button> button;
        int dialogs = 0;
        for (Object* top : World::Tops()) {
            ForTree(*top, [&](Object& each) {
                if (each.Name() == "dialog") dialogs++;
                if (each.Name() == name && each.Parent()) button = each.Find<Button>();
                return true;
            });
        }
        ASSERT_EQ(dialogs, 1);
        button->onClick.Raise();
        host.Run(0.1);
    }
};

TEST_F(Questions, ComeOneAfterTheOtherAndSomeLetTheGameGoOn) {
    auto ask = [](const char* name, Dialog::Game game) {
        Dialog::Ask(name, {}, Always([name](const std::string& answer) { told += name + (" " + answer + " "); }), game);
    };
    ask("update", Dialog::Game::GoesOn);
    EXPECT_EQ(Clock::TimeScale(), 1);
    ask("signin", Dialog::Game::Waits);
    EXPECT_EQ(Clock::TimeScale(), 0);
    Press("no");
    EXPECT_EQ(Clock::TimeScale(), 0);
    Press("yes");
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(told, "update no signin yes ");
}

TEST_F(Questions, WhoKeepsHisSaveToHimselfIsAskedAgainOnlyWhenHeWantsIt) {
    setenv("ZANDREL_CLOUD", testing::TempDir().c_str(), 1);
    auto signIn = [this](bool byPlayer, const char* answer) {
        Cloud::SignIn(byPlayer, WhetherTold());
        host.Run(0.1);
        if (answer) Press(answer);
    };
    signIn(false, "no");
    signIn(false, nullptr);
    EXPECT_EQ(told, "bad bad ");
    signIn(true, "yes");
    signIn(false, nullptr);
    EXPECT_EQ(told, "bad bad good good ");
    unsetenv("ZANDREL_CLOUD");
}

TEST(ServicesTest, RemindersThatFellDueMeanwhileAreOver) {
    Host host;
    Notifications::CancelAll();
    Notifications::Schedule({"over", "", "", 3600, {}});
    Notifications::Schedule({"ahead", "", "", 3 * 86'400, {}});
    Notifications::Schedule({"weekly", "", "", 0, Notifications::Weekly{0, 12}});
    Clock::SetDeviceTime(DateTime::UtcNow().ToUnix() + 2 * 86'400);
    Notifications::TakeBack();
    EXPECT_EQ(Notifications::Scheduled(), (std::vector<std::string>{"ahead", "weekly"}));
    Notifications::CancelAll();
}

}  // namespace
