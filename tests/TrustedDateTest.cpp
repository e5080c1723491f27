#include <gtest/gtest.h>

#include "game/foundation/ValidatedDateProvider.h"
#include "services/Answers.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using services::Answers;

struct TrustedDate : Round {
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

}  // namespace
}  // namespace Zandrel
