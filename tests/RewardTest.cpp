#include <gtest/gtest.h>

#include "game/collection/WeaponData.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/home/GameStartButton.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/path/AdSkipLevel.h"
#include "game/menu/rewards/ActivateSpecialXPPopup.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"
#include "game/menu/rewards/LevelUpPopup.h"
#include "game/menu/sandbox/LoadoutSlot.h"
#include "game/menu/sandbox/SandboxAdOverlayPopup.h"
#include "game/menu/shop/FreePath.h"
#include "game/menu/shop/LevelTicketOffer.h"
#include "game/menu/treats/LuckyWheelManager.h"
#include "game/round/CountdownOverlay.h"
#include "game/round/GameManager.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using Keys = DataManagerKeys;

// --- for an advertisement

template <class T>
Ref<T> Open(const std::string& popup) {
    return DisplayManager::Instance()->CreatePopup(Content::Template("templates/popups/" + popup)->Find<T>());
}
/// The last one of this name that can be pressed.
bool Press(const std::string& name) {
    Ref<Button> last;
    for (Ref<Button> each : World::FindAll<Button>()) {
        if (each->object->Name() == name && each->CanBeUsed()) last = each;
    }
    if (last) last->Click();
    return static_cast<bool>(last);
}

template <class T>
int ValueOf() {
    return T::Instance()->Value();
}

const LimitedEventData::EventMission* MissionForAds() {
    for (auto* mission :
         LimitedEventManager::Instance()->GetCombinedMissions(LimitedEventManager::Instance()->ActiveEvent())) {
        if (mission->tiers.front().missionInfo->Type() == MissionType::WatchEventAd) return mission;
    }
    return nullptr;
}

Ref<WeaponCustomization> LookForAds() {
    return Content::Find<WeaponCustomization>("catalogue/weapons/bumper#bumper_sky");
}

void ShowThirdLoadout() {
    auto third = [](std::string_view name, auto& field) {
        if constexpr (std::is_same_v<decltype(field), int&>) field = name == "loadoutIndex" ? 2 : field;
    };
    Ref<Object> screen = World::Create("screen");
    screen->SetRectangle({});
    screen->Add<Canvas>();
    World::Instantiate(Content::Template("templates/widgets/loadout"), screen)->Find<LoadoutSlot>()->VisitFields(third);
}

/// Each way to earn something by watching.
struct Offer {
    const char* name;
    void (*open)();
    void (*watch)();
    int (*owned)();
    int reward = 1;
    void (*save)() = [] {};
    void (*collect)() = nullptr;  ///< if it may wait for a tap, on the same screen
};
const Offer kOffers[] = {
    {"look of a weapon",
     [] {
         Open<AdWeaponOfferPopup>("weapon-offer")
             ->Initialize(LookForAds(), CustomizationAdBuyButton::Source::OfferPopupMenu);
     },
     [] { Press("watch"); }, [] { return LookForAds()->CurrentWatchedAds(); }},
    {"mission of the multiplier", [] { Open<UIPopup>("multiplier"); }, [] { Press("skip"); },
     [] {
         Ref<MultiplierLevelManager> manager = MultiplierLevelManager::Instance();
         const auto& missions = manager->CurrentMissions();
         return static_cast<int>(std::count_if(missions.begin(), missions.end(),
                                               [&](auto& each) { return manager->StateOf(each).IsSkipped; }));
     }},
    {"rest of a level", [] { Open<AdSkipLevelPopup>("skip-level")->Initialize(1); },
     [] { World::Find<AdSkipLevelPopup>()->WatchAd(); }, [] { return PlayerLevelManager::Instance()->CurrentLevel(); }},
    {"half an hour of star boxes", [] { Open<UIPopup>("star-days"); },
     [] { World::Find<ActivateSpecialXPPopup>()->OnAdButtonClicked(); },
     [] { return static_cast<int>(std::ceil(SpecialLevelManager::Instance()->TimeUntilSpecialXPEnds() / 1800)); }},
    {"gold once more", [] { Rewards::PayAndShow(RewardType::Gold, 100); },
     [] { World::Find<CurrencyRewardPopup>()->DuplicateButtonClicked(); }, ValueOf<GoldManager>, 100},
    {"experience once more", [] { Rewards::PayAndShow(RewardType::XP, 30); },
     [] { World::Find<CurrencyRewardPopup>()->DuplicateButtonClicked(); },
     [] { return static_cast<int>(PlayerLevelManager::Instance()->TotalCollectedXP()); }, 30},
    {"boosters once more", [] { Rewards::PayAndShow(RewardType::AllBoosters, 2); },
     [] { World::Find<ItemUnlockedPopup>()->DuplicateButtonClicked(); }, ValueOf<ComboLordManager>, 2},
    {"third place of the playground", [] { Open<UIPopup>("place-3"); },
     [] { World::Find<SandboxAdOverlayPopup>()->WatchAdButtonClicked(); },
     [] { return static_cast<int>(DataManager::LoadBool(Keys::SANDBOX_SLOT_3_UNLOCKED)); }},
    {"fourth place of the playground", [] { Open<UIPopup>("place-4"); },
     [] { World::Find<SandboxAdOverlayPopup>()->WatchAdButtonClicked(); },
     [] { return DataManager::LoadInt(Keys::SANDBOX_SLOT_4_NUMBER_OF_ADS_TO_UNLOCK); }},
    {"third loadout", ShowThirdLoadout, [] { World::Find<LoadoutSlot>()->WatchAdButtonClicked(); },
     [] { return static_cast<int>(DataManager::LoadBool(Keys::SANDBOX_LOADOUT_SLOT_3_UNLOCKED)); }},
    {"free treat", [] { MenuScreenTabManager::Instance()->OpenTab(Tab::Shop); },
     [] {
         for (Ref<FreeShopItem> each : World::FindAll<FreeShopItem>()) each->ButtonClicked();  // only one is open
     },
     ValueOf<GoldManager>, 100,
     [] {
         DataManager::Save(2, Keys::FREE_PATH_PROGRESS_INDEX);
         DataManager::Save(DateTime::UtcNow(), Keys::FREE_PATH_LAST_START_DATE);
     }},
    {"last free treat", [] { MenuScreenTabManager::Instance()->OpenTab(Tab::Shop); },
     [] {
         for (Ref<FreeShopItem> each : World::FindAll<FreeShopItem>()) each->ButtonClicked();
     },
     [] {
         return ValueOf<LevelTicketManager>() +
                static_cast<int>(DataManager::LoadBool(Keys::FIRST_FREE_PATH_COMPLETED));
     },
     2,
     [] {
         DataManager::Save(5, Keys::FREE_PATH_PROGRESS_INDEX);
         DataManager::Save(DateTime::UtcNow(), Keys::FREE_PATH_LAST_START_DATE);
     }},
    {"last one for a level ticket",
     [] { Open<LevelTicketOfferPopup>("ticket-offer")->Initialize(LevelTicketOfferPopup::Source::MenuSidebar); },
     [] { World::Find<LevelTicketOfferPopup>()->WatchAd(); }, ValueOf<LevelTicketManager>, 1,
     [] { DataManager::Save(4, Keys::LEVEL_TICKET_OFFER_ADS_WATCHED); }},
    {"daily treat", [] { Open<UIPopup>("daily"); }, [] { Press("claim-ad"); }, ValueOf<LevelTicketManager>, 1,
     [] { DataManager::Save(1, Keys::DAILY_REWARD_LAST_CLAIMED_DAY); }, [] { Press("claim"); }},
    {"mission of the event", [] { MenuScreenTabManager::Instance()->OpenTab(Tab::EventMenu); }, [] { Press("watch"); },
     [] { return LimitedEventManager::Instance()->StateOf(*MissionForAds()).CurrentAmount; }},
    {"turn of the wheel", [] { Open<UIPopup>("wheel"); }, [] { Press("spin-2"); },
     [] { return -LuckyWheelManager::Instance()->AdSpinTimer().CurrentStacks(); }},
};

/// How its reward comes, and what the player does meanwhile.
struct Course {
    const char* answer;
    enum { stays, closes, leaves } player;
    bool pays = true;
};
const Course kCourses[] = {
    {"ok", Course::stays},
    {"late 2 ok", Course::stays},
    {"late 2 ok", Course::closes},
    {"late 9 ok", Course::closes},
    {"late 0.6 ok", Course::leaves},  // while the menu fades
    {"late 9 ok", Course::leaves},
    {"twice ok", Course::stays},
    {"twice late 2 ok", Course::closes},
    {"never", Course::closes, false},
};

struct WatchedRewards : Menu {
    void Run(double seconds) {
        for (int i = 0; i < seconds * 20; i++) host.Frame(0.05);
    }
    void GoHome() {
        GoTo(static_cast<int>(Scenes::Menu));
        CloseAll();
    }
    void Watch(const Offer& offer, const Course& course) {
        Answer("ad-reward", course.answer);
        offer.watch();
        Run(5.5);
        ASSERT_TRUE(IsAdShown());
        CloseAd();
        if (course.player == Course::leaves) SceneFadeManager::Instance()->FadeToScene(Scenes::ClassicGameMode);
        if (course.player != Course::stays) CloseAll();
        for (int i = 0; i < 10; i++) {
            Run(1);
            if (GameManager::GameRunning) EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing());
        }
    }
};

TEST_F(WatchedRewards, ArePaidOnceWhateverTheNetworkAndThePlayerDo) {
    for (const Offer& offer : kOffers) {
        for (const Course& course : kCourses) {
            SCOPED_TRACE(std::string(offer.name) + ", " + course.answer + ", " + std::to_string(course.player));
            Start(6, [&] {
                Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 10).ToUnix());
                offer.save();
            });
            CloseAll();
            offer.open();
            Run(1);
            int before = offer.owned();
            Watch(offer, course);
            GoHome();
            if (offer.collect) {
                offer.open();
                Run(1);
                offer.collect();
            }
            EXPECT_EQ(offer.owned() - before, course.pays ? offer.reward : 0);
        }
    }
}

// --- shown by who counts it

struct ShownRewards : WatchedRewards {
    void Double() {
        Run(3);
        World::Find<CurrencyRewardPopup>()->DuplicateButtonClicked();
        Run(5.5);
        CloseAd();
    }
};

TEST_F(ShownRewards, DoubledExperienceLeadsToItsLevelAndWeapon) {
    Start(3, [] { DataManager::Save(100.0f, Keys::PLAYER_LEVEL_XP); });
    CloseAll();
    Rewards::PayAndShow(RewardType::XP, 60);
    Double();
    EXPECT_EQ(PlayerLevelManager::Instance()->CurrentLevel(), 4);
    EXPECT_EQ(BalancesRow::Level()->AnimationCurrentLevel(), 3) << "the bar has yet to fill";
    for (int i = 0; i < 20 && !World::Find<LevelUpPopup>(); i++) Run(0.5);
    EXPECT_TRUE(World::Find<LevelUpPopup>());
}

TEST_F(ShownRewards, DoublingIsShownAlsoWhenItsPopupHasGone) {
    Start(6);
    CloseAll();
    Answer("ad-reward", "late 2 ok");
    Rewards::PayAndShow(RewardType::Gold, 100);
    Double();
    CloseAll();
    Run(3);
    EXPECT_TRUE(World::Find<CurrencyRewardPopup>());
}

/// Whatever the wheel may bring, but for its weapon.
float Wealth() {
    float sum =
        PlayerLevelManager::Instance()->TotalCollectedXP() + SpecialLevelManager::Instance()->TotalCollectedXP();
    for (auto& [name, type] : NamesOf(RewardType{})) {
        if (Ref<CurrencyBalance> balance = CurrencyBalance::Of(type)) sum += static_cast<float>(balance->Value());
    }
    return sum;
}

/// What flies to a balance is as large as its picture says, however finely that is made.
TEST_F(ShownRewards, HaveTheSameMeasuresWhetherFineOrNot) {
    Start(6);
    Ref<Picture> gold = Picture::Named("icon/gold");
    for (const char* fine : {"icon/xp", "icon/respawn-key"}) {
        Ref<Picture> picture = Picture::Named(fine);
        EXPECT_EQ(picture->canvas, gold->canvas) << fine;
        EXPECT_LE(picture->drawn.max.x, gold->canvas.x) << fine;
    }
}

TEST_F(ShownRewards, AWheelHasPaidWhenItBeginsToTurn) {
    Start(6);
    CloseAll();
    for (const char* button : {"spin-1", "spin-2"}) {
        Open<UIPopup>("wheel");
        Run(1);
        float before = Wealth();
        ASSERT_TRUE(Press(button));
        if (button == std::string("spin-2")) {
            Run(5.5);
            CloseAd();
        }
        Run(0.5);
        EXPECT_GT(Wealth(), before);
        CloseAll();  // by a friend's link, for example
    }
    EXPECT_EQ(LuckyWheelManager::Instance()->FreeSpinTimer().CurrentStacks(), 0);
}

/// Also at its weapon, which the next wheel no longer has, and at the coins of an event that is over by then.
TEST_F(ShownRewards, AWheelStopsAtWhatItHasPaid) {
    const struct {
        float drawn;
        const char* picture;
    } cases[] = {{99, "weapon/prism"}, {60, "icon/event-currency"}};
    for (auto [drawn, picture] : cases) {
        SCOPED_TRACE(picture);
        Start(6, [] { Clock::SetDeviceTime(DateTime::Of(2027, 1, 5, 23, 59, 50).ToUnix()); });
        CloseAll();
        Open<UIPopup>("wheel");
        auto isNearMidnight = [] {
            DateTime now = *ValidatedDateProvider::Date();
            return now.Date() != now.AddSeconds(2).Date();
        };
        while (!isNearMidnight()) Run(0.1);
        uint64_t seed = 0;
        for (float chance = 0; chance < drawn || chance > drawn + 1; chance = Random::Float(0, 100))
            Random::Seed(++seed);
        Random::Seed(seed);
        ASSERT_TRUE(Press("spin-1"));
        Run(4.05);
        std::vector<Ref<Image>> pictures = World::FindAll<Image>();
        auto won = std::find_if(pictures.begin(), pictures.end(),
                                [](auto& each) { return each->object->Name() == "header-picture"; });
        ASSERT_NE(won, pictures.end());
        EXPECT_EQ((*won)->picture, Picture::Named(picture));
    }
}

/// Without a connection nobody knows whether an event is on.
TEST_F(ShownRewards, AWheelHasTheCoinsOfTheEventOnceTheConnectionIsBack) {
    Start(6, [] { Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 10).ToUnix()); });
    CloseAll();
    auto comeBack = [&](const char* network) {
        Answer("network", network);
        App::SetPaused(true);
        App::SetPaused(false);
        Run(1);
    };
    auto showsCoins = [] {
        std::vector<Ref<Image>> pictures = World::FindAll<Image>();
        return std::any_of(pictures.begin(), pictures.end(), [](auto& each) {
            return each->object->Parent()->Name() == "scaled" && each->picture == Picture::Named("icon/event-currency");
        });
    };
    comeBack("off");
    Open<UIPopup>("wheel");
    Run(1);
    EXPECT_FALSE(showsCoins());
    comeBack("on");
    EXPECT_TRUE(showsCoins());
}

TEST_F(ShownRewards, AreCountedTogetherButThingsComeOneByOne) {
    Start(6);
    CloseAll();
    Rewards::Show({{RewardType::Gold, 100}, {RewardType::XP, 30}});
    EXPECT_EQ(World::FindAll<UIPopup>().size(), 1);
    CloseAll();
    Rewards::Show({{RewardType::LevelTicket, 1}, {RewardType::RespawnKey, 2}});
    EXPECT_EQ(World::FindAll<ItemUnlockedPopup>().size(), 2);
}

TEST_F(ShownRewards, WaitAtHomeWhileARoundRuns) {
    Start(6);
    GoTo(static_cast<int>(Scenes::ClassicGameMode));
    MenuPopupQueue::Clear();
    EXPECT_FALSE(Rewards::PayAndShow(RewardType::LevelTicket, 1));
    EXPECT_FALSE(ShowcasePopup::Open(LookForAds()));
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing());
    // Nor does it come before a second chance, which would stop the time in which it is counted.
    CountdownOverlay::Before({});
    EXPECT_FALSE(Rewards::PayAndShow(RewardType::Gold, 50));
    GoTo(static_cast<int>(Scenes::Menu));
    ASSERT_TRUE(World::Find<ItemUnlockedPopup>());
    DisplayManager::Instance()->RemoveAllPopups();
    Run(0.2);
    EXPECT_TRUE(World::Find<WeaponUnlockedPopup>());
}

/// Who comes home to the path may spend it before he is told of it.
TEST_F(ShownRewards, AreNeverCountedFromLessThanNothing) {
    Start(6);
    GoTo(static_cast<int>(Scenes::ClassicGameMode));
    MenuPopupQueue::Clear();
    EXPECT_FALSE(Rewards::PayAndShow(RewardType::Gold, 900));
    MenuScreenTabManager::InitialTab = Tab::WeaponPath;
    GoTo(static_cast<int>(Scenes::Menu));
    ASSERT_TRUE(GoldManager::Instance()->TrySpendValue(800));
    MenuScreenTabManager::Instance()->OpenTab(Tab::Menu);
    Run(0.5);
    ASSERT_TRUE(World::Find<CurrencyRewardPopup>());
    EXPECT_EQ(BalancesRow::Gold()->object->FindInChildren<Label>()->Text(), "0");
}

// --- the start of a round

TEST_F(ShownRewards, TwoTapsBeforeAnAdvertisementOpensStartOneRound) {
    Start(6, [] {
        DataManager::Save(10, Keys::TOTAL_CLASSIC_GAMES_PLAYED);
        DataManager::Save(3, Keys::LUCKY_ONE_AMOUNT);
    });
    GoTo(static_cast<int>(Scenes::Interlude_NormalModes));
    DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(DoubleCurrencyManager::Currency::Gold, false);
    LuckyOneManager::Instance()->SetShouldUseBooster(true);
    int watched = 0;
    ShowInterstitialAdManager::OnWatched.Add(Always([&] { watched++; }));
    Answer("ad-show", "late 1 ok");
    for (int i = 0; i < 2; i++) {
        World::Find<GameStartButton>()->StartButtonClicked();
        Run(0.2);
    }
    Run(6.5);
    ASSERT_TRUE(IsAdShown());
    CloseAd();
    Run(3);
    EXPECT_EQ(LuckyOneManager::Instance()->Value(), 2);
    EXPECT_EQ(watched, 1);
    EXPECT_EQ(engine::Scenes::ActiveIndex(), static_cast<int>(Scenes::ClassicGameMode));
}

}  // namespace
}  // namespace Zandrel
