#include <gtest/gtest.h>

#include "game/foundation/online/TimerDynamicValidatedDateTime.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "services/Answers.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using services::Answers;

struct TrustedDate : Round {
    ~TrustedDate() override { Answers::Set("network", ""); }

    static inline int told;
    static void FetchAgain(Host& host) {  // as after every return from the background
        App::SetPaused(true);
        App::SetPaused(false);
        host.Run(15);
    }
};

TEST_F(TrustedDate, HoldsWhileTheDevicesClockIsMoved) {
    constexpr double kDay = 86400;
    ASSERT_TRUE(ValidatedDateProvider::HasDate());
    DateTime before = *ValidatedDateProvider::Date();
    Clock::SetDeviceTime(Clock::DeviceTime() + 10 * kDay);
    host.Run(5);
    EXPECT_NEAR(ValidatedDateProvider::Date()->SecondsSince(before), 5, 2);
}

TEST_F(TrustedDate, IsThereAtOnceWhenTheMachineHasSlept) {
    constexpr double kNight = 8 * 3600;
    DateTime before = *ValidatedDateProvider::Date();
    host.Frame(kNight);
    host.Run(0.1);
    EXPECT_NEAR(ValidatedDateProvider::Date()->SecondsSince(before), kNight, 2);
}

TEST_F(TrustedDate, EverybodyHearsWhenItIsLostAndFoundAgain) {
    told = 0;
    ValidatedDateProvider::onValidated.Add(Always([] { told++; }));
    Answers::Set("network", "off");
    FetchAgain(host);
    EXPECT_FALSE(ValidatedDateProvider::HasDate());
    EXPECT_GE(told, 1);
    int lost = told;
    Answers::Set("network", "");
    FetchAgain(host);
    EXPECT_TRUE(ValidatedDateProvider::HasDate());
    EXPECT_GT(told, lost);
}

TEST_F(TrustedDate, ACountdownFollowsItAndStopsSilentlyWithoutIt) {
    auto timer = World::Create("countdown")->Add<TimerDynamicValidatedDateTime>();
    int updates = 0, ended = 0;
    timer->onTimerUpdated.Add(Always([&](double) { updates++; }));
    timer->onTimerExpired.Add(Always([&] { ended++; }));
    timer->StartTimer(100, true);
    Clock::SetDeviceTime(Clock::DeviceTime() + 86400);
    host.Run(5);
    EXPECT_NEAR(timer->TimeLeft(), 95, 2);
    EXPECT_NEAR(updates, 5, 1);
    timer->CountTo(ValidatedDateProvider::Date()->AddSeconds(200));
    EXPECT_NEAR(timer->TimeLeft(), 200, 2);
    Answers::Set("network", "off");
    FetchAgain(host);
    EXPECT_FALSE(timer->TimerRunning());
    host.Run(100);
    EXPECT_EQ(ended, 0);
}

/// As the buttons of screens that wait for a date do it.
TEST_F(TrustedDate, AWantedFetchShowsThatItWaitsAndThatItFailed) {
    Ref<DisplayManager> displays = DisplayManager::Instance();
    Clock::SetTimeScale(0);
    Answers::Set("network", "late 2 off");
    DateTime last = *ValidatedDateProvider::DateOrFallbackDate();
    ValidatedDateProvider::Instance()->FetchValidDate(true, true, true);
    host.Run(2.5);
    EXPECT_TRUE(displays->IsPopupOfTypeShowing<LoadingPopup>());
    EXPECT_EQ(displays->NumberOfPopupsShowing(), 1);
    host.Run(1);
    EXPECT_FALSE(displays->IsPopupOfTypeShowing<LoadingPopup>());
    EXPECT_TRUE(displays->IsPopupOfTypeShowing<TextPopupUI>());
    EXPECT_FALSE(ValidatedDateProvider::HasDate());
    EXPECT_NEAR(ValidatedDateProvider::DateOrFallbackDate()->SecondsSince(last), 2, 1.5);
}

TEST_F(TrustedDate, AWantedFetchDoesNotWaitForOneThatNobodySees) {
    Answers::Set("network", "off");
    FetchAgain(host);
    Answers::Set("network", "never");
    ValidatedDateProvider::Instance()->FetchValidDate(false, false, false);  // as a scene does it
    host.Run(1);
    Answers::Set("network", "");
    ValidatedDateProvider::Instance()->FetchValidDate(true, true, false);
    EXPECT_TRUE(DisplayManager::Instance()->IsPopupOfTypeShowing<LoadingPopup>());
    host.Run(2);
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupOfTypeShowing<LoadingPopup>());
    EXPECT_TRUE(ValidatedDateProvider::HasDate());
}

TEST_F(TrustedDate, AnAnswerThatComesAfterAPauseCountsForNothing) {
    told = 0;
    ValidatedDateProvider::onValidated.Add(Always([] { told++; }));
    Answers::Set("network", "late 3 off");
    ValidatedDateProvider::Instance()->FetchValidDate(true, true, true);
    host.Run(1);
    App::SetPaused(true);
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing());
    Answers::Set("network", "");
    App::SetPaused(false);
    host.Run(1);
    EXPECT_EQ(told, 1);
    host.Run(3);
    EXPECT_TRUE(ValidatedDateProvider::HasDate());
    EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace Zandrel
