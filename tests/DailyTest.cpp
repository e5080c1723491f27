#include <gtest/gtest.h>

#include "game/collection/goals/ChallengeManager.h"
#include "game/collection/goals/ComboModeManager.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/missions/ChallengesManager.h"
#include "game/menu/shop/FreePath.h"
#include "game/menu/treats/DailyRewardManager.h"
#include "game/menu/treats/LuckyWheelManager.h"
#include "services/Cloud.h"
#include "services/Preferences.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

constexpr double kHour = 3600, kYear = 365 * 24 * kHour;
constexpr int kRideReward = 40;  // for this combo

/// What comes once a day: a treat, a spin of the wheel, free gifts in the shop, and missions.
struct Daily : Menu {
    enum class Program { Closed, LeftOpen };

    ~Daily() override { SetZone("UTC"); }
    static void SetZone(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }

    void Begin(DateTime local) {
        Start(5, [&] { Clock::SetDeviceTime(local.ToUnix()); });
        CloseAll();
        DailyRewardManager::Instance()->RewardClaimed(0, {});
        ASSERT_TRUE(LuckyWheelManager::Instance()->Spin(true));
        FreePathManager::Instance()->RewardClaimed();
        FirstMission().CurrentAmount = 1;
        ChallengeManager::Instance()->SetChallengeWon();
        ComboModeManager::Instance()->ClaimReward(kRideReward);
    }
    void ComeBackAfter(double seconds, Program meanwhile) {
        double then = Clock::DeviceTime() + seconds;
        if (meanwhile == Program::LeftOpen) {
            App::SetPaused(true);
            Clock::SetDeviceTime(then);
            App::SetPaused(false);
            host.Run(2);
            GoTo(static_cast<int>(Scenes::Menu));  // as after a round
            return CloseAll();
        }
        DataManager::SaveSavefile();
        auto save = services::LocalStore().All();
        Start(5, [&] {
            for (auto& [key, value] : save) services::LocalStore().Set(key, value);
            Clock::SetDeviceTime(then);
        });
        CloseAll();
    }
    static std::string Due() {
        ChallengesManager& missions = *ChallengesManager::Instance();
        std::string due;
        if (DailyRewardManager::Instance()->HasClaimableReward()) due += "treat ";
        if (LuckyWheelManager::Instance()->FreeSpinTimer().HasStacks()) due += "spin ";
        if (FreePathManager::Instance()->HasFirstFreeReward()) due += "gifts ";
        if (FirstMission().CurrentAmount == 0 || missions.SecondsLeft(*ValidatedDateProvider::Date()) <= 0)
            due += "missions ";
        return due;
    }
    static ChallengesManager::ChallengeStateModel& FirstMission() {
        ChallengesManager& missions = *ChallengesManager::Instance();
        return missions.StateOf(missions.ActiveChallenges().front());
    }
};

TEST_F(Daily, ADayIsAsLongInEveryTimeZone) {
    constexpr const char* kBerlin = "CET-1CEST,M3.5.0,M10.5.0/3";
    const struct {
        const char* zone;
        DateTime evening;
    } cases[] = {{"EST5EDT,M3.2.0,M11.1.0", DateTime::Of(2026, 2, 3)},
                 {"JST-9", DateTime::Of(2026, 2, 3)},
                 {kBerlin, DateTime::Of(2026, 10, 24)},  // the next day has 25 hours
                 {kBerlin, DateTime::Of(2027, 3, 27)}};  // the next day has 23 hours
    for (const auto& [zone, evening] : cases) {
        SetZone(zone);
        for (Program meanwhile : {Program::Closed, Program::LeftOpen}) {
            SCOPED_TRACE(std::string(zone) + (meanwhile == Program::Closed ? ", closed" : ", left open"));
            Begin(DateTime(evening.AddSeconds(22.5 * kHour).Ticks(), DateTime::Kind::Local));
            EXPECT_EQ(Due(), "");
            ComeBackAfter(3 * kHour, meanwhile);  // past midnight
            EXPECT_EQ(Due(), "");
            ComeBackAfter(18 * kHour, meanwhile);
            EXPECT_EQ(Due(), "treat spin ");
            ComeBackAfter(4 * kHour, meanwhile);
            EXPECT_EQ(Due(), "treat spin gifts missions ");
        }
    }
}

TEST_F(Daily, AClockThatWasYearsAheadTakesNothingAway) {
    for (Program meanwhile : {Program::Closed, Program::LeftOpen}) {
        Begin(DateTime::Of(2036, 2, 3, 12, 0, 0, DateTime::Kind::Local));
        EXPECT_EQ(Due(), "");
        ComeBackAfter(-10 * kYear, meanwhile);
        EXPECT_EQ(Due(), "treat spin gifts missions ");
        EXPECT_TRUE(ChallengeManager::Instance()->CanGainReward());
        ComboModeManager::Instance()->ResetWeaponAssignments();  // for the next ride
        EXPECT_FALSE(ComboModeManager::Instance()->IsRewardClaimed(kRideReward));
    }
}

TEST_F(Daily, ADareIsPaidOnceAlsoByAClockThatIsYearsBehind) {
    Begin(DateTime::Of(1970, 2, 3, 12, 0, 0, DateTime::Kind::Local));
    EXPECT_FALSE(ChallengeManager::Instance()->CanGainReward());
    ComeBackAfter(kHour, Program::Closed);
    EXPECT_FALSE(ChallengeManager::Instance()->CanGainReward());
}

TEST_F(Daily, NoReminderComesLateOrCallsBackWhoIsThereEveryDay) {
    Start(5, [] { Clock::SetDeviceTime(DateTime::Of(2026, 2, 2, 20).ToUnix()); });  // a Monday
    services::Preferences::Set("notifications", "yes");
    NotificationManager::NotificationPermissionSettings = NotificationManager::Permission::Authorized;
    NotificationManager::OnPermissionChange.Raise(true);
    int shown = 0;
    services::Notifications::onReceived.Add(Always([&] { shown++; }));
    for (int daysAsleep : {1, 1, 1, 4}) {
        host.Frame(daysAsleep * 24 * kHour);
        host.Run(11);
        EXPECT_EQ(shown, 0) << DateTime::Now().ToText();
    }
    services::Notifications::CancelAll();
    services::Preferences::Set("notifications", "");
}

TEST_F(Daily, TheWheelHasNoCoinsOfAFairThatIsOver) {
    auto hasCoins = [] {
        auto& pieces = LuckyWheelManager::Instance()->CurrentPieces();
        return std::any_of(pieces.begin(), pieces.end(),
                           [](auto& piece) { return piece.rewardCategory == RewardType::EventCurrency; });
    };
    SetZone("EST5EDT,M3.2.0,M11.1.0");
    Start(5, [] { Clock::SetDeviceTime(DateTime::Of(2026, 1, 5, 23, 0, 0, DateTime::Kind::Utc).ToUnix()); });
    EXPECT_TRUE(hasCoins());
    ComeBackAfter(2 * kHour, Program::LeftOpen);
    EXPECT_TRUE(LimitedEventManager::Instance()->ActiveEvent());
    EXPECT_FALSE(hasCoins());
}

}  // namespace
}  // namespace Zandrel
