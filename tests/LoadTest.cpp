#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/WeaponCustomization.h"
#include "game/round/weapons/WeaponLoadManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct Loads : Round {
    std::vector<bool> failures;  // each with whether it is tried again

    Loads() {
        WeaponLoadManager::WeaponLoadAttemptFailed.Add(
            Always([this](const std::string&, const std::string&, bool willRetry) { failures.push_back(willRetry); }));
    }
    static Ref<WeaponCustomization> Look(const std::string& name) {
        return Content::Find<WeaponData>("catalogue/weapons/" + name + "#" + name)->GetDefaultWeaponCustomization();
    }
    static std::string PathOf(const std::string& name) { return "weapons/" + name + "/plain"; }
    /// Puts down its name or "no" for each wish, in the order of the answers.
    auto Ask(const std::string& name, std::vector<std::string>& answers, bool onlyWhileInUse = false) {
        return WeaponLoadManager::Instance()->CreateWeaponFromAsset(
            Look(name), {},
            [&answers, name](Ref<WeaponCustomization>, Ref<Object> weapon) {
                answers.push_back(name);
                Destroy(weapon);
            },
            [&answers](const std::string& report) { answers.push_back("no: " + report); }, onlyWhileInUse);
    }
};

TEST_F(Loads, ATemplateGoesWithItsLastWeapon) {
    Take("bazooka");
    EXPECT_THAT(Packs::Loaded(), Contains(PathOf("bazooka")));
    WeaponManager::Instance()->SwitchToDefault();
    host.Run(1.5);
    EXPECT_THAT(Packs::Loaded(), Not(Contains(PathOf("bazooka"))));

    std::vector<std::string> answers;
    Ask("dart", answers, true);
    Ask("goose", answers, true).Cancel();
    host.Run(0.5);
    EXPECT_THAT(answers, ElementsAre("dart"));
    EXPECT_THAT(Packs::Loaded(), Not(Contains(PathOf("dart"))));
    EXPECT_THAT(Packs::Loaded(), Not(Contains(PathOf("goose"))));
}

/// The one that the player has chosen is always there, those before it go.
TEST_F(Loads, TheChosenWeaponStays) {
    for (const char* name : {"dart", "goose", "lever"}) {
        Ref<WeaponData> weapon = Content::Find<WeaponData>(std::string("catalogue/weapons/") + name + "#" + name);
        weapon->SaveAsUnlocked();
        weapon->SaveAsSelected();
    }
    host.Run(0.5);
    EXPECT_THAT(Packs::Loaded(), Not(Contains(PathOf("dart"))));
    EXPECT_THAT(Packs::Loaded(), Not(Contains(PathOf("goose"))));
    std::vector<std::string> answers;
    Ask("dart", answers);
    host.Run(0.5);
    WeaponLoadManager::Instance()->PreventUnloadingOnceForId = Look("dart")->Id();
    for (bool isSpared : {true, false}) {
        WeaponLoadManager::Instance()->UnloadAllLoadedWeapons();
        std::vector<std::string> loaded = Packs::Loaded();
        EXPECT_EQ(std::count(loaded.begin(), loaded.end(), PathOf("dart")), isSpared);
        EXPECT_THAT(loaded, Contains(PathOf("lever")));
    }
}

TEST_F(Loads, AFailedLoadIsTriedOnceMoreForAllWhoWait) {
    std::vector<std::string> answers;
    Packs::FailNext(PathOf("dart"), 1);
    Ask("dart", answers);
    Ask("dart", answers);
    host.Run(0.4);
    EXPECT_THAT(failures, ElementsAre(true));
    EXPECT_TRUE(answers.empty());
    host.Run(0.4);
    EXPECT_THAT(answers, ElementsAre("dart", "dart"));

    Packs::FailNext(PathOf("goose"), 2);
    answers.clear();
    failures.clear();
    Ask("goose", answers);
    host.Run(1);
    EXPECT_THAT(failures, ElementsAre(true, false));
    ASSERT_EQ(answers.size(), 1);
    EXPECT_THAT(answers[0], HasSubstr("Weapon: " + Look("goose")->Id() + "\nReason: Spawn, attempt 2/2\n"));
    Ask("goose", answers);  // from the beginning
    host.Run(0.1);
    EXPECT_EQ(answers.back(), "goose");
}

/// Who switches in the middle of a round and gets nothing plays no broken round on.
TEST_F(Loads, AWeaponThatNeverComesMakesTheRoundFaulty) {
    Packs::FailNext(PathOf("dart"), 2);
    WeaponManager::Instance()->WillSwitchWeapon(Look("dart"));
    host.Run(0.4);
    EXPECT_FALSE(GameManager::GameFaulty);
    host.Run(1);
    EXPECT_TRUE(GameManager::GameFaulty);
}

}  // namespace
}  // namespace Zandrel
