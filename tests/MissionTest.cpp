#include <gtest/gtest.h>

#include "game/collection/goals/ChallengeManager.h"
#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/PluralFormatter.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

TEST(DareTest, TheWeaponOfADayIsTheSameOnEveryMachine) {
    EXPECT_EQ(ChallengeManager::GetWeaponSelectionNumber(1), 574113173);
    EXPECT_EQ(ChallengeManager::GetWeaponSelectionNumber(2), 1736114447);
    EXPECT_EQ(ChallengeManager::GetWeaponSelectionNumber(100), 1795606008);
}

TEST(TextTest, FormsFollowTheirNumber) {
    struct Case {
        const char* pattern;
        PluralFormatter::Arguments arguments;
        const char* text;
    };
    for (const Case& each :
         {Case{"{0} {box;boxes;0}", {1}, "1 box"}, Case{"{0} {box;boxes;0}", {3}, "3 boxes"},
          Case{"{0} in {1} {second;seconds;1}", {30, 1}, "30 in 1 second"},
          Case{"{1}", {1}, "Wrong plural formatted string for key"},
          Case{"{box;boxes;2}", {1}, "Wrong plural formatted string for key"}, Case{"plain", {}, "plain"}}) {
        EXPECT_EQ(PluralFormatter::Format(each.pattern, "key", each.arguments), each.text);
    }
}

TEST(TextTest, NumbersAreWrittenAsTheLanguageDoes) {
    Host host;
    using namespace ExtensionMethods;
    const std::tuple<const char*, const char*> texts[] = {{"en", "12,345 -1,234.5 2.0 2 0.02"},
                                                          {"de", "12.345 -1.234,5 2,0 2 0,02"},
                                                          {"fr", "12\u00a0345 -1\u00a0234,5 2,0 2 0,02"}};
    for (auto& [language, text] : texts) {
        LocalizationSystem::Init(language);
        EXPECT_EQ(FormatWithSeparators(12345) + " " + ExtensionMethods::FormatDecimal(-1234.5f) + " " +
                      ExtensionMethods::FormatDecimal(2) + " " + ExtensionMethods::FormatDecimal(2, 0, 2) + " " +
                      ExtensionMethods::FormatDecimal(0.02f, 0, 2),
                  text);
    }
    LocalizationSystem::Init("en");
}

TEST(TextTest, MissionsOfOneSpeakOfOneBox) {
    Host host;
    Ref<MissionInfoData> mission;
    for (Ref<Asset> each : Content::FindAll(MissionInfoData::StaticClass())) {
        if (each.As<MissionInfoData>()->Type() == MissionType::CollectPowerups) mission = each.As<MissionInfoData>();
    }
    const std::tuple<const char*, const char*, const char*> texts[] = {
        {"en", "Shoot 1 surprise box", "Shoot 2 surprise boxes"},
        {"de", "Triff 1 Wunderkiste", "Triff 2 Wunderkisten"},
        {"fr", "Touche 1 caisse surprise", "Touche 2 caisses surprise"},
        {"es", "Acierta a 1 caja sorpresa", "Acierta a 2 cajas sorpresa"},
        {"pt", "Acerte 1 caixa surpresa", "Acerte 2 caixas surpresa"},
        {"ja", "びっくり箱を1個撃つ", "びっくり箱を2個撃つ"},
        {"ko", "깜짝 상자 1개 맞히기", "깜짝 상자 2개 맞히기"},
        {"ar", "أصِب 1 من صناديق المفاجأة", "أصِب 2 من صناديق المفاجأة"},
        {"hi", "1 सरप्राइज़ डिब्बा मारो", "2 सरप्राइज़ डिब्बे मारो"},
    };
    for (auto& [language, one, two] : texts) {
        LocalizationSystem::Init(language);
        EXPECT_EQ(mission->Text(1) + "|" + mission->Text(2), std::string(one) + "|" + two);
    }
    LocalizationSystem::Init("en");
}

/// Amounts in a record of their own, at most ten of each.
struct Missions : testing::Test {
    Host host;
    std::map<std::string, int> amounts;
    std::vector<int> reported;
    int target = 10;

    MissionTracker<Ref<MissionInfoData>> Track() {
        return MissionTracker<Ref<MissionInfoData>>(
            {[](const Ref<MissionInfoData>& each) { return each; },
             [this](const std::string& id) { return amounts[id]; },
             [this](const std::string& id, int amount) { amounts[id] = std::min(amount, target); },
             [this](const Ref<MissionInfoData>&, int amount) { return amount >= target; },
             [this](const Ref<MissionInfoData>& each) { reported.push_back(amounts[each->Id()]); }});
    }
    static Ref<MissionInfoData> Mission(const std::string& name) {
        return Content::Find<MissionInfoData>("catalogue/missions/medals#" + name);
    }
};

TEST_F(Missions, ACompleteMissionIsReportedOnce) {
    Ref<MissionInfoData> wins = Mission("no-aim-bronze");
    {
        auto tracker = Track();
        tracker.AddMission(wins);
        tracker.AddMission(wins);
        for (int count : {8, 5, 1}) wins->CorrespondingEvent()->Invoke(count);
        EXPECT_EQ(reported, std::vector<int>{10});
    }
    amounts.clear();
    wins->CorrespondingEvent()->Invoke(1);  // nobody listens any more
    EXPECT_EQ(amounts[wins->Id()], 0);
}

TEST_F(Missions, StreaksKeepTheLargestTimesAreUpToTheOwner) {
    Ref<MissionInfoData> streak = Mission("no-aim-gold"), time = Mission("black-box-insane");
    auto tracker = Track();
    tracker.AddMission(streak);
    tracker.AddMission(time);
    for (int count : {7, 5}) streak->CorrespondingEvent()->Invoke(count);
    for (int count : {9, 6}) time->CorrespondingEvent()->Invoke(count);
    EXPECT_EQ(amounts[streak->Id()], 7);
    EXPECT_EQ(amounts[time->Id()], 6);
}

}  // namespace
}  // namespace Zandrel
