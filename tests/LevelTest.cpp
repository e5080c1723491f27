#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/Stats.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/online/NotificationManager.h"
#include "services/Preferences.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;
using Keys = DataManagerKeys;

/// The real start, until both experience tracks have loaded what the save holds.
struct Levels : testing::Test {
    Host host;
    std::vector<std::string> told;

    void Start() {
        engine::Scenes::Load(0);
        for (int i = 0; i < 2000 && !(SpecialLevelManager::IsInitialized && PlayerLevelManager::IsInitialized); i++)
            host.Frame();
        ASSERT_TRUE(SpecialLevelManager::IsInitialized);
        auto note = [this](const char* what) {
            return [this, what](auto... values) {
                told.push_back((what + ... + (" " + Stats::FormatNumber(static_cast<float>(values)))));
            };
        };
        PlayerLevelManager::OnLevelUp.Add(Always(std::function<void()>(note("up"))));
        PlayerLevelManager::OnLevelLockUpdated.Add(Always(std::function<void()>(note("lock"))));
        PlayerLevelManager::OnLevelChange.Add(Always(std::function<void(int, int)>(note("change"))));
        PlayerLevelManager::OnXPGained.Add(Always(std::function<void(float)>(note("gained"))));
        PlayerLevelManager::OnXPWasted.Add(Always(std::function<void(float)>(note("wasted"))));
    }
    void StartAt(int level, float xp) {
        DataManager::Save(level, Keys::PLAYER_LEVEL);
        DataManager::Save(xp, Keys::PLAYER_LEVEL_XP);
        Start();
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }
    static LevelTrack& Track() { return *PlayerLevelManager::Instance(); }
    static void Own(int weapons) {
        for (int level = 1; level <= weapons; level++) {
            Ref<WeaponData> weapon = Track().GetWeaponUnlockAtLevel(level);
            if (!weapon->IsUnlocked()) weapon->SaveAsUnlocked();
        }
    }
};

TEST_F(Levels, ExperienceCarriesOverIntoTheNextLevels) {
    StartAt(3, 100);
    Track().AddXP(500);
    EXPECT_EQ(Track().CurrentLevel(), 5);
    EXPECT_EQ(Track().CollectedXPForNextLevel(), 140);
    EXPECT_EQ(DataManager::LoadInt(Keys::PLAYER_LEVEL), 5);
    EXPECT_EQ(DataManager::LoadFloat(Keys::PLAYER_LEVEL_XP), 140);
    EXPECT_EQ(DataManager::LoadFloat(Keys::PLAYER_LEVEL_TOTAL_XP), 500);
    EXPECT_THAT(Told(), ElementsAre("up", "up", "lock", "change 3 5", "gained 500"));
    Track().SkipLevel();
    EXPECT_EQ(Track().CurrentLevel(), 6);
    EXPECT_NEAR(Track().CollectedXPForNextLevel(), 0.4f, 0.01f);
}

TEST_F(Levels, RoundsPayDoubleWhereThePlayerChoseThatAndNothingBeyondTheLock) {
    StartAt(4, 0);
    Own(2);  // the lock is three levels above the second weapon
    EXPECT_EQ(Track().LockedLevel(), 5);
    Told();
    EXPECT_EQ(Track().AddIngameXP(10), 10);
    DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(DoubleCurrencyManager::Currency::XP, false);
    EXPECT_EQ(Track().AddIngameXP(125), 250);
    EXPECT_TRUE(Track().IsLevelLocked());
    EXPECT_THAT(Told(), ElementsAre("gained 10", "up", "lock", "change 4 5", "gained 250"));
    EXPECT_EQ(Track().AddIngameXP(7), 14);
    EXPECT_EQ(Track().CollectedXPForNextLevel(), 0);
    Track().AddXP(1);  // a present knows no lock
    Own(3);
    Track().AddIngameXP(2);
    EXPECT_THAT(Told(), ElementsAre("wasted 14", "gained 1", "lock", "gained 4"));
    Track().AllowXPGain = false;
    EXPECT_EQ(Track().AddIngameXP(2), 0);
    EXPECT_THAT(Told(), ElementsAre());
}

TEST_F(Levels, TheLastLevelEndsInACrown) {
    DataManager::Save(true, Keys::CROWN_CLAIMED);  // claimed too early
    StartAt(23, 0);
    EXPECT_FALSE(Track().IsLevelCrownClaimed());
    Track().AddXP(1e6f);
    Told();
    Track().AddXP(5);
    EXPECT_TRUE(Track().MaxLevelReached());
    EXPECT_EQ(Track().CollectedXPForNextLevel(), 0);
    EXPECT_THAT(Told(), ElementsAre());
    Own(Track().MaxLevel());
    EXPECT_FALSE(Track().IsLevelLocked());
    Track().ClaimLevelCrown();
    EXPECT_TRUE(DataManager::LoadBool(Keys::CROWN_CLAIMED));
}

/// As a designer would set it.
void Author(Component& component, std::string_view name, int value) {
    for (const Field& field : component.GetClass().Fields()) {
        if (field.name == name)
            *reinterpret_cast<int*>(reinterpret_cast<char*>(static_cast<Authored*>(&component)) + field.offset) = value;
    }
}

TEST_F(Levels, BeginnersMayGetTheGoldForEachNewWeapon) {
    StartAt(1, 0);
    Ref<GoldManager> gold = GoldManager::Instance();
    Author(*gold, "grantEnoughGoldUntilLevel", 3);
    gold->AddValue(20, true);
    auto priceAt = [](int level) { return Track().GetWeaponUnlockAtLevel(level)->ItemPrice(); };
    Track().SkipLevel();
    EXPECT_EQ(gold->Value(), priceAt(2));
    Track().SkipLevel();
    EXPECT_EQ(gold->Value(), priceAt(3));
    Track().SkipLevel();
    EXPECT_EQ(gold->Value(), priceAt(3));
}

TEST_F(Levels, ALevelThatWasCutShortIsMadeUpForAtTheStart) {
    StartAt(3, 250);
    EXPECT_EQ(Track().CurrentLevel(), 4);
    EXPECT_EQ(DataManager::LoadFloat(Keys::PLAYER_LEVEL_XP, 1), 0);
}

/// 2026-03-04 is a Wednesday.
struct StarDays : Levels {
    void SetDate(int day, int hour, int minute) {
        Clock::SetDeviceTime(DateTime::Of(2026, 3, day, hour, minute).ToUnix());
        ValidatedDateProvider::Instance()->FetchValidDate(false, false, true);
        host.Run(1);
    }
    static bool Fly() { return SpecialLevelManager::IsSpecialXpSpawningActive(true); }
    static SpecialLevelManager& Stars() { return *SpecialLevelManager::Instance(); }
};

TEST_F(StarDays, AreTheWeekendForThoseWhoHaveLearnedToPlay) {
    StartAt(2, 0);
    SetDate(4, 12, 0);
    EXPECT_FALSE(Fly());
    EXPECT_NEAR(Stars().TimeNextSpecialXPActive() / 3600, 60, 0.1);
    EXPECT_EQ(Stars().TimeUntilSpecialXPEnds(), 0);
    SetDate(8, 20, 0);
    EXPECT_TRUE(Fly());
    EXPECT_NEAR(Stars().TimeUntilSpecialXPEnds() / 3600, 4, 0.1);
    Track().ResetLevel();
    EXPECT_FALSE(Fly());
}

TEST_F(StarDays, AWindowIsExtendedAndItsEndIsToldOnce) {
    StartAt(2, 0);
    SetDate(4, 12, 0);
    SpecialLevelManager::EnableTemporarySpecialXPSpawning(30 * 60);
    EXPECT_TRUE(Fly());
    SetDate(4, 12, 10);
    SpecialLevelManager::EnableTemporarySpecialXPSpawning(30 * 60);
    DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(DoubleCurrencyManager::Currency::SpecialXP, false);
    SetDate(4, 12, 59);
    EXPECT_TRUE(Fly());
    EXPECT_EQ(DoubleCurrencyManager::Active(), DoubleCurrencyManager::Currency::SpecialXP);
    SetDate(4, 13, 1);
    EXPECT_FALSE(Fly());
    EXPECT_EQ(DoubleCurrencyManager::Active(), DoubleCurrencyManager::Currency::None);
    EXPECT_TRUE(SpecialLevelManager::ShouldDisplayTemporarySpecialXpEndedPopup(false));
    EXPECT_FALSE(SpecialLevelManager::ShouldDisplayTemporarySpecialXpEndedPopup(true));
}

TEST_F(StarDays, AWindowOutlivesARestart) {
    Clock::SetDeviceTime(DateTime::Of(2026, 3, 4, 12).ToUnix());
    DataManager::Save(DateTime::Of(2026, 3, 4, 12, 20), Keys::TEMPORARY_SPECIAL_XP_SPAWNING_UNTIL);
    StartAt(2, 0);
    EXPECT_TRUE(Fly());
}

/// What a player had doubled is doubled again after a start; star experience only on its days.
TEST(DoubledCurrency, IsRestoredAtTheStart) {
    using Currency = DoubleCurrencyManager::Currency;
    constexpr int kWednesday = 4, kSaturday = 7;
    struct {
        int saved, day;
        Currency active;
        int savedThen;
    } cases[] = {
        {2, kWednesday, Currency::Gold, 2},
        {3, kWednesday, Currency::None, 3},  // it is tried again next time
        {3, kSaturday, Currency::SpecialXP, 3},
        {7, kSaturday, Currency::None, 0},
    };
    for (auto& [saved, day, active, savedThen] : cases) {
        Host host;
        Clock::SetDeviceTime(DateTime::Of(2026, 3, day, 12).ToUnix());
        DataManager::Save(saved, Keys::DOUBLE_CURRENCY_ACTIVE_INDEX);
        DataManager::Save(2, Keys::PLAYER_LEVEL);
        engine::Scenes::Load(0);
        for (int i = 0; i < 2000 && !SpecialLevelManager::IsInitialized; i++) host.Frame();
        host.Run(0.1);
        EXPECT_EQ(DoubleCurrencyManager::Active(), active) << saved << " on day " << day;
        EXPECT_EQ(DataManager::LoadInt(Keys::DOUBLE_CURRENCY_ACTIVE_INDEX), savedThen);
    }
}

TEST_F(StarDays, RemindThePlayerWhileTheyLastWhereverHeLives) {
    Start();
    NotificationManager::NotificationPermissionSettings = NotificationManager::Permission::Authorized;
    for (const char* zone : {"NZDT-13", "UTC0", "PST8", "HST10"}) {
        setenv("TZ", zone, 1);
        tzset();
        services::Notifications::CancelAll();
        NotificationManager::OnPermissionChange.Raise(true);
        std::istringstream all(services::Preferences::Get("reminders"));
        for (std::string due; std::getline(all, due);) {
            if (due.find("star_days") == std::string::npos) continue;
            EXPECT_THAT(DateTime::FromUnix(std::stod(due)).DayOfWeek(), testing::AnyOf(6, 0)) << zone << ": " << due;
        }
    }
    services::Notifications::CancelAll();
    setenv("TZ", "UTC", 1);
    tzset();
}

TEST_F(StarDays, RemindThePlayerEveryWeekUntilHeHasTheLastLevel) {
    services::Notifications::CancelAll();
    Start();
    NotificationManager::NotificationPermissionSettings = NotificationManager::Permission::Authorized;
    NotificationManager::OnPermissionChange.Raise(true);
    EXPECT_THAT(services::Notifications::Scheduled(), testing::IsSupersetOf({"star_days_start", "star_days_end"}));
    while (!Stars().MaxLevelReached()) Stars().SkipLevel();
    EXPECT_THAT(services::Notifications::Scheduled(),
                testing::Not(testing::Contains(testing::StartsWith("star_days"))));
    services::Notifications::CancelAll();
}

}  // namespace
}  // namespace Zandrel
