#include <gtest/gtest.h>

#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/missions/AchievementManager.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using Keys = DataManagerKeys;

/// What the player works towards, and what he finds there.
struct Goals : Menu {
    static Ref<UIPopup> Open(const std::string& popup) {
        return DisplayManager::Instance()->CreatePopup(Content::Template("templates/popups/" + popup)->Find<UIPopup>());
    }
    static Ref<Button> ButtonNamed(const std::string& name) {
        for (Ref<Button> each : World::FindAll<Button>()) {
            if (each->object->Name() == name && each->CanBeUsed()) return each;
        }
        return {};
    }
};

TEST_F(Goals, AFeatCountsOnFromRankToRank) {
    Start(6, [] { DataManager::Save(700, Keys::TOTAL_BOXES_DESTROYED); });
    CloseAll();
    AchievementManager& feats = *AchievementManager::Instance();
    const std::string& id = feats.AllAchievements().front().AchievementId();  // 150, 600, 1800 boxes
    EXPECT_EQ(feats.ClaimAchievementReward(id)->targetAmount, 150);
    EXPECT_EQ(feats.ClaimAchievementReward(id)->targetAmount, 600);
    EXPECT_FALSE(feats.ClaimAchievementReward(id));
    EXPECT_EQ(feats.StateOf(id).CurrentAmount, 700);
}

/// Medals count from the start on; power-ups without levels were never upgraded, whatever an older record says.
TEST_F(Goals, AFeatIsPaidOnceItIsDone) {
    auto id = [](const char* feat) {
        return Content::Find<MissionInfoData>(std::string("catalogue/missions/feats#") + feat)->Id();
    };
    Start(6, [&] {
        std::string medal = R"({"MedalProgresses": {"Bronze": {"IsCompleted": true, "IsEarned": true}}})";
        DataManager::Save(R"({"MedalStates": {"Challenge_Challenge_BoxSprint": )" + medal +
                              R"(, "Challenge_Challenge_BoxMadness": )" + medal + "}}",
                          Keys::CHALLENGE_MEDALS);
        DataManager::Save(R"({"MissionStates": {"Achievement_)" + id("weapon-max") +
                              R"(": {"CurrentAmount": 5, "IsCompleted": true}}})",
                          Keys::ACHIEVEMENTS_SYSTEM);
    });
    EXPECT_EQ(AchievementManager::Instance()->StateOf(id("medals")).CurrentAmount, 2);
    EXPECT_TRUE(AchievementManager::Instance()->ClaimAchievementReward(id("medals")));
    EXPECT_FALSE(AchievementManager::Instance()->ClaimAchievementReward(id("weapon-max")));
}

TEST_F(Goals, AFinishedLevelOfTheMultiplierBringsTheNext) {
    Start(6);
    CloseAll();
    for (const auto& mission : MultiplierLevelManager::Instance()->CurrentMissions())
        mission.missionInfo->CorrespondingEvent()->Invoke(mission.amountToReach);
    ASSERT_TRUE(MultiplierLevelManager::IsReadyToLevelUp());
    Ref<UIPopup> popup = Open("multiplier");
    host.Run(1.7);  // the bars have filled
    EXPECT_FALSE(ButtonNamed("close"));
    popup->Close();
    host.Run(5);
    EXPECT_EQ(MultiplierLevelManager::CurrentLevel(), 2);
    ASSERT_TRUE(ButtonNamed("close"));
    ButtonNamed("close")->Click();
    host.Run(0.5);
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing());
}

TEST_F(Goals, AnEventPaysEachStepAndSellsEachThingAsOftenAsItSays) {
    Start(6, [] { Clock::SetDeviceTime(DateTime::Of(2026, 3, 25, 12).ToUnix()); });
    CloseAll();
    LimitedEventManager& events = *LimitedEventManager::Instance();
    const LimitedEventData::EventMission& boxes = events.ActiveEvent()->GlobalMissions()[1];
    MenuScreenTabManager::Instance()->OpenTab(Tab::EventMenu);
    host.Run(1);
    for (const MissionTier& step : boxes.tiers) {
        boxes.tiers.front().missionInfo->CorrespondingEvent()->Invoke(step.targetAmount + 5);
        EXPECT_EQ(events.StateOf(boxes).CurrentAmount, step.targetAmount);
        int coins = EventCurrencyManager::Instance()->Value();
        host.Run(1.1);  // the row has seen it
        Ref<Button> claim = ButtonNamed("claim");
        ASSERT_TRUE(claim);
        for (int tap = 0; tap < 2; tap++) claim->Click();
        EXPECT_EQ(EventCurrencyManager::Instance()->Value() - coins, step.currencyRewardAmount);
        CloseAll();
    }
    EXPECT_TRUE(events.StateOf(boxes).IsFullyCompleted);

    EventCurrencyManager::Instance()->AddValue(10'000, true);
    for (int i = 0; i < 100; i++) {
        Ref<Button> buy = ButtonNamed("buy");
        if (!buy) break;
        buy->Click();
        host.Run(0.3);
        CloseAll();
    }
    for (const auto& item : events.ActiveEvent()->ShopItems())
        EXPECT_EQ(events.GetShopItemQuantity(item), 0) << item.itemId;
    EXPECT_TRUE(events.ActiveEvent()->LimitedEventWeapon()->IsUnlocked());
}

TEST_F(Goals, AGiftCodeIsGoodOnce) {
    Start(6);
    CloseAll();
    const struct {
        const char* typed;
        int gold;
    } cases[] = {{" Lantern 7 ", 200}, {"lantern-7", 200}, {"soft opening", 200}, {"", 200}, {"nonsense", 200}};
    int before = GoldManager::Instance()->Value();
    for (auto& each : cases) {
        Open("code");
        host.Run(0.2);
        World::Find<InputField>()->SetText(each.typed);
        ButtonNamed("redeem")->Click();
        host.Run(1);
        EXPECT_TRUE(DisplayManager::Instance()->IsPopupShowing()) << "its reward, or why there is none";
        EXPECT_EQ(GoldManager::Instance()->Value() - before, each.gold) << each.typed;
        CloseAll();
    }
}

}  // namespace
}  // namespace Zandrel
