#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/foundation/DataManager.h"
#include "game/foundation/Records.h"
#include "services/Cloud.h"
#include "tests/Host.h"

namespace Zandrel {

struct Diary {
    DateTime day;
    RECORD_FIELDS(Diary, day)
};

namespace {

using Keys = DataManagerKeys;
using services::Cloud;
using services::LocalStore;

struct Save : testing::Test {
    Host host;
    Save() { Forget(); }
    ~Save() override { Forget(); }

    static void Forget() {
        LocalStore().Clear();
        Cloud::Values().Clear();
        SetZone("UTC");
    }
    /// As TZ wants it, so that no list of zones is needed.
    static void SetZone(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }
};

/// A save of another installation: published names and types never change.
TEST_F(Save, EveryKeyOfAPublishedSaveIsKnownAndAllButFiveTravel) {
    services::KeyValueStore published;
    ASSERT_TRUE(published.Open("tests/every-key.json"));
    ASSERT_EQ(published.All().size(), 121u);  // with a used code
    std::vector<Keys::Key> travelling = Keys::GetAllKeysToSynchronize();
    ASSERT_EQ(travelling.size(), 115u);
    EXPECT_EQ(travelling.front().Value, "_achievements_system");
    EXPECT_EQ(travelling.back().Value, "_active_weekly_challenges");
    for (const Keys::Key& key : travelling) {
        constexpr size_t kKinds[] = {0, 1, 3, 2, 3};
        const auto* value = published.Find(key.Value);
        ASSERT_TRUE(value) << key.Value;
        EXPECT_EQ(value->index(), kKinds[static_cast<size_t>(key.Type)]) << key.Value;
    }
}

TEST_F(Save, ADateIsTheSameMomentInEveryTimeZone) {
    const char* kBerlin = "CET-1CEST,M3.5.0,M10.5.0/3";
    for (DateTime utc : {DateTime::Of(2026, 2, 2, 23, 30, 0, DateTime::Kind::Utc),
                         DateTime::Of(2026, 7, 1, 0, 30, 0, DateTime::Kind::Utc)}) {
        SetZone(kBerlin);
        DataManager::Save(utc.ToLocal(), Keys::APP_INSTALL_DATE);
        DataManager::Save(utc, Keys::LEVEL_TICKET_OFFER_UNTIL);
        Records::Save(Diary{utc.ToLocal()}, Keys::LUCKY_WHEEL_SYSTEM);
        EXPECT_EQ(LocalStore().Get(Keys::APP_INSTALL_DATE.Value, std::string()).front(), '-');
        for (const char* zone : {kBerlin, "UTC", "JST-9", "PST8PDT,M3.2.0,M11.1.0", "IST-5:30"}) {
            SetZone(zone);
            for (DateTime read : {DataManager::LoadDateTime(Keys::APP_INSTALL_DATE, {}),
                                  DataManager::LoadDateTime(Keys::LEVEL_TICKET_OFFER_UNTIL, {}),
                                  Records::Load<Diary>(Keys::LUCKY_WHEEL_SYSTEM).day}) {
                EXPECT_EQ(read.ToUnix(), utc.ToUnix()) << zone;
            }
            EXPECT_EQ(DataManager::LoadDateTime(Keys::APP_INSTALL_DATE, {}), utc.ToLocal()) << zone;
        }
    }
}

TEST_F(Save, AnOfferLastsAsLongAsItSaysWhenTheClocksChange) {
    constexpr double kDay = 24 * 3600;
    SetZone("CET-1CEST,M3.5.0,M10.5.0/3");
    for (auto [month, day] : {std::pair(3, 28), std::pair(10, 24)}) {  // from winter to summer, and back
        DateTime before = DateTime::Of(2026, month, day, 20, 0, 0, DateTime::Kind::Local),
                 end = before.AddSeconds(kDay);
        EXPECT_EQ(end.ToUnix() - before.ToUnix(), kDay) << month;
        EXPECT_EQ(end.SecondsSince(before), kDay) << month;
        EXPECT_EQ(before.AddDays(1).TimeText(), "20:00:00") << month;
    }
}

TEST_F(Save, AMissingOrBrokenDateBecomesTheFallback) {
    const Keys::Key& key = Keys::FREE_PATH_LAST_START_DATE;
    DateTime first = DateTime::Of(2026, 1, 1), second = DateTime::Of(2026, 1, 2);
    for (const char* broken : {"", "tomorrow", "-", "99999999999999999999", "4000000000000000000"}) {
        LocalStore().Set(key.Value, std::string(broken));
        EXPECT_EQ(DataManager::LoadDateTime(key, first), first) << broken;
        EXPECT_EQ(DataManager::LoadDateTime(key, second), first) << broken;
    }
}

TEST_F(Save, ARecordThatHoldsNothingIsNone) {
    DateTime day = DateTime::Of(2026, 1, 1);
    for (const char* text : {"", "null", "[]", "7", "{", "{\"day\": \"tomorrow\"}"}) {
        DataManager::Save(text, Keys::LUCKY_WHEEL_SYSTEM);
        EXPECT_EQ(Records::Load(Keys::LUCKY_WHEEL_SYSTEM, Diary{day}).day, day) << text;
    }
}

TEST_F(Save, AKeyHasOneTypeOnly) {
    DataManager::Save(12.5f, Keys::TOTAL_PLAY_TIME);
    auto message = [](auto use) -> std::string {
        try {
            use();
        } catch (const KeyTypeException& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(message([] { DataManager::Save(1, Keys::TOTAL_PLAY_TIME); }),
              "[Data Manager - Save]: Key with value _total_play_time is not of type int.");
    EXPECT_EQ(message([] { DataManager::LoadDateTime(Keys::COINS, {}); }),
              "[Data Manager - Load]: Key with value _coins is not of type DateTime.");
    EXPECT_EQ(DataManager::LoadFloat(Keys::TOTAL_PLAY_TIME), 12.5f);
}

TEST_F(Save, ABlockedCloudIsLeftAlone) {
    DataManager::Save(1, Keys::COINS);
    DataManager::Save(90.0f, Keys::TOTAL_PLAY_TIME);
    DataManager::BlockCloudCommunication = true;
    DataManager::Save(2, Keys::COINS);
    EXPECT_EQ(DataManager::GetPlaytimes().cloud, 0);
    DataManager::DeleteEntireGamestate();
    EXPECT_EQ(DataManager::LoadInt(Keys::COINS), 0);
    EXPECT_EQ(Cloud::Values().Get(Keys::COINS.Value, 0), 1);
}

}  // namespace
}  // namespace Zandrel
