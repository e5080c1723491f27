#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/Records.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/shop/AdWeaponSpecialOffer.h"
#include "game/menu/shop/AskingPopups.h"
#include "game/menu/shop/FreePath.h"
#include "game/menu/shop/IAPBundleManager.h"
#include "game/menu/shop/LevelTicketOffer.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "game/menu/shop/ShopBundle.h"
#include "game/menu/shop/ShopBundlePopup.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/WeaponManager.h"
#include "services/Preferences.h"
#include "services/Purchases.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using Keys = DataManagerKeys;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
constexpr double kMinute = 60, kHour = 60 * kMinute;

struct Offers : Menu {
    void Buy(const std::string& product) {
        Answer("purchase", "yes");
        IAPManager::Instance()->BuyProduct(product);
        host.Run(0.2);
    }
    /// Back at home, as from a round.
    void ComeHome() {
        GameManager::onGameStart.Raise();
        GameManager::onGameEnd.Raise();
        GoTo(static_cast<int>(Scenes::Menu));
    }
    static void LevelUp(int levels = 1) {
        for (int i = 0; i < levels; i++) PlayerLevelManager::Instance()->SkipLevel();
    }
    static std::vector<std::string> Cards() {
        std::vector<std::string> names;
        for (Ref<ShopBundle> card : ShopBundleManager::Instance()->InstantiatedShopBundles())
            names.emplace_back(NameOf(card->Product()));
        return names;
    }
    template <class T>
    static Ref<T> Popup() {
        return World::Find<T>();
    }
    static void Wait(double seconds) { Clock::SetDeviceTime(Clock::DeviceTime() + seconds); }
};

// --- bundles

TEST_F(Offers, ABundleIsSoldForADayFromWhenItIsSeen) {
    Start(6);
    CloseAll();
    LevelUp();
    EXPECT_THAT(Cards(),
                ElementsAre("StarterBoosterBundleV2", "NoAdsBundle", "EpicBoosterBundle", "LegendaryBoosterBundle"));
    Wait(30 * kHour);
    ComeHome();
    MenuPopupQueue::RemoveByTag("NoAdsBundle");
    ASSERT_TRUE(Popup<ShopBundlePopup>());
    EXPECT_EQ(Cards().back(), "BigBoosterBundle");
    Wait(23 * kHour);
    IAPBundleManager::Instance()->UpdateActiveBundles();
    EXPECT_EQ(IAPBundleManager::Instance()->ActiveBundles().size(), 5u);
    Wait(2 * kHour);
    host.Run(1.5);
    EXPECT_EQ(IAPBundleManager::Instance()->ActiveBundles().size(), 4u);
    EXPECT_FALSE(Popup<ShopBundlePopup>());
    Buy("sharpshooter_box");  // as the player was paying
    EXPECT_NE(Cards().back(), "BigBoosterBundle");
}

TEST_F(Offers, ABundleComesUpOnceForEachOfItsLevels) {
    Start(4, [] {
        DataManager::Save(
            R"({ "ActiveBundles": [{ "Product": "EpicBoosterBundle" }],
            "QueuedBundlePopups": [{ "Product": "EpicBoosterBundle" }, { "Product": "EpicBoosterBundle" }] })",
            Keys::BUNDLE_MANAGER_DATA);
    });
    for (int visit = 1; visit <= 3; visit++) {
        CloseAll();
        ComeHome();
        EXPECT_EQ(static_cast<bool>(Popup<ShopBundlePopup>()), visit <= 2) << visit;
    }
}

TEST_F(Offers, BundlesStandInTheirOrderAndGoWhenTheyAreBought) {
    Start(4, [] {
        DataManager::Save(
            R"({ "ActiveBundles": [{ "Product": "BigBoosterBundle", "ExpiresAt": "2090-01-01T00:00:00" }, { "Product": "NoAdsBundle" },
            { "Product": "StarterBoosterBundleV2" }, { "Product": "RareBoosterBundle", "ExpiresAt": "2090-01-01T00:00:00" }, { "Product": "EpicBoosterBundle" },
            { "Product": "StarterBoosterBundle" }] })",
            Keys::BUNDLE_MANAGER_DATA);
    });
    EXPECT_THAT(Cards(), ElementsAre("StarterBoosterBundleV2", "BigBoosterBundle", "RareBoosterBundle", "NoAdsBundle",
                                     "EpicBoosterBundle", "LegendaryBoosterBundle"));
    Buy("fair_pass_offer");
    EXPECT_THAT(Cards(), ElementsAre("StarterBoosterBundleV2", "BigBoosterBundle", "RareBoosterBundle",
                                     "EpicBoosterBundle", "LegendaryBoosterBundle"));
    for (const char* product :
         {"first_timer_bag", "sharpshooter_box", "collectors_crate", "star_chest", "party_pack"}) {
        EXPECT_TRUE(ShopBundleManager::Instance()->object->IsActive());
        Buy(product);
        CloseAll();
    }
    EXPECT_FALSE(ShopBundleManager::Instance()->object->IsActive());
    ComeHome();
    EXPECT_TRUE(Cards().empty()) << "what was bought isn't offered again";
}

TEST_F(Offers, ACardThatIsBoughtWhileItIsShownOffLeavesNoVeil) {
    Start();
    CloseAll();
    auto isDark = [] { return World::PersistentTop()->FindChild("display/top-popup/dark")->IsActive(); };
    ShopBundleManager::Instance()->HighlightBundle(
        ShopBundleManager::Instance()->FindBundle(ProductsIAP::StarterBoosterBundleV2));
    host.Run(0.3);
    EXPECT_TRUE(isDark());
    Buy("first_timer_bag");
    host.Run(0.1);
    EXPECT_FALSE(isDark());
}

TEST_F(Offers, ThePassIsCheaperForAWhileAndATapBuysWhatTheCardShows) {
    Start(4);
    LevelUp(3);  // past the level of the offer
    EXPECT_TRUE(IAPBundleManager::Instance()->OfferEnd(ProductsIAP::NoAdsBundle));
    CloseAll();
    std::string asked;
    services::Purchases::onFailed.Add(
        Always([&](const services::Purchases::Order& order, const std::string&) { asked = order.product; }));
    Answer("purchase", "refused");
    auto tap = [&] {
        asked = "";
        Ref<ShopBundleManager> shop = ShopBundleManager::Instance();
        shop->FocusOnShopBundle("fair_pass");
        shop->FindBundle(ProductsIAP::NoAdsBundle)->TryPurchaseProduct();
        host.Run(0.2);
        CloseAll();
        return asked;
    };
    EXPECT_EQ(tap(), "fair_pass_offer");
    Wait(13 * kHour);
    host.Run(1.5);
    EXPECT_EQ(tap(), "fair_pass");
}

TEST_F(Offers, WhoOwnsThePassIsNotOfferedItAgain) {
    auto reminders = [] {
        return services::Preferences::Get("reminders").find("bundle_NoAdsBundle") != std::string::npos;
    };
    Start(5);
    Answer("notifications", "yes");
    NotificationManager::Instance()->RequestPermission(false, {});
    host.Run(0.2);
    LevelUp();
    EXPECT_TRUE(reminders());
    Buy("fair_pass_offer");
    EXPECT_FALSE(reminders());
    NotificationManager::OnPermissionChange.Raise(true);
    EXPECT_FALSE(reminders());
    Start(6, [] {
        DataManager::Save(true, Keys::REMOVE_ADS_BUNDLE);
        DataManager::Save("{", Keys::BUNDLE_MANAGER_DATA);
    });
    EXPECT_THAT(Cards(), Not(Contains("NoAdsBundle"))) << "also when the record is broken";
}

// --- for advertisements

TEST_F(Offers, FiveAdvertisementsMakeATicketOnceInALife) {
    Start(6);
    Ref<LevelTicketOfferManager> offer = LevelTicketOfferManager::Instance();
    ASSERT_TRUE(offer->OfferExpiresAt());
    DateTime end = *offer->OfferExpiresAt();
    CloseAll();
    Ref<LevelTicketOfferPopup> popup = DisplayManager::Instance()->CreatePopup(
        Content::Template("templates/popups/ticket-offer")->Find<LevelTicketOfferPopup>());
    popup->Initialize(LevelTicketOfferPopup::Source::MenuSidebar);
    for (int i = 1; i <= 5; i++) {
        EXPECT_EQ(LevelTicketManager::Instance()->Value(), 0);
        popup->WatchAd();
        host.Run(0.1);
        Menu::WatchAd();
        if (i < 5) EXPECT_EQ(offer->OfferExpiresAt()->SecondsSince(end), i * 10 * kMinute);
    }
    EXPECT_EQ(LevelTicketManager::Instance()->Value(), 1);
    EXPECT_FALSE(popup);
    CloseAll();
    ComeHome();
    EXPECT_FALSE(LevelTicketOfferManager::Instance()->OfferExpiresAt());
}

TEST_F(Offers, ALookForAdvertisementsComesAfterARoundAndNeverTwice) {
    auto active = [] { return AdWeaponSpecialOfferManager::Instance()->ActiveOfferWeaponCustomization(); };
    Start(9);
    EXPECT_FALSE(active());
    GoTo(1);
    EXPECT_FALSE(active()) << "no round yet";
    ComeHome();
    Ref<WeaponCustomization> skin = active();
    ASSERT_TRUE(skin);
    ComeHome();
    EXPECT_EQ(active(), skin);

    DateTime end = *AdWeaponSpecialOfferManager::Instance()->ActiveOfferExpiresAt();
    CloseAll();
    Ref<AdWeaponOfferPopup> popup = DisplayManager::Instance()->CreatePopup(
        Content::Template("templates/popups/weapon-offer-today")->Find<AdWeaponOfferPopup>());
    popup->Initialize(skin, CustomizationAdBuyButton::Source::SpecialAdOfferMenuSidebar);
    host.Frame();
    popup->object->FindInChildren<AdBuyButton>()->object->Find<Button>()->Click();
    host.Run(0.1);
    Menu::WatchAd();
    EXPECT_EQ(skin->CurrentWatchedAds(), 1);
    EXPECT_EQ(AdWeaponSpecialOfferManager::Instance()->ActiveOfferExpiresAt()->SecondsSince(end), 10 * kMinute);
    Wait(13 * kHour);
    EXPECT_FALSE(active());
    ComeHome();
    EXPECT_FALSE(active()) << "the next one is for higher levels";
}

TEST_F(Offers, AfterARoundTheFirstLockedWeaponOfEachPathIsOfferedOnce) {
    Start(5);
    AdWeaponManager& weapons = *AdWeaponManager::Instance();
    Ref<WeaponCustomization> first = weapons.WeaponPathAdWeapons()[0], star = weapons.SpecialPathAdWeapons()[0];
    EXPECT_EQ(weapons.GetNextAdWeaponCandidate(), first);
    weapons.MarkAdWeaponPopupShown(first->GetWeaponData());
    EXPECT_EQ(weapons.GetNextAdWeaponCandidate(), star);
    weapons.MarkAdWeaponPopupShown(star->GetWeaponData());
    EXPECT_FALSE(weapons.GetNextAdWeaponCandidate());
    first->SaveAsUnlocked();
    EXPECT_EQ(weapons.GetNextAdWeaponCandidate(), weapons.WeaponPathAdWeapons()[1]);
}

TEST_F(Offers, AMissionOfAnEventIsDoneByWatching) {
    Start(5, [] { Clock::SetDeviceTime(DateTime::Of(2026, 12, 22, 10).ToUnix()); });
    CloseAll();
    MenuScreenTabManager::Instance()->OpenTab(Tab::EventMenu);
    host.Run(1);
    Ref<Object> row;
    for (Ref<Button> button : World::FindAll<Button>()) {
        if (button->object->Name() == "watch" && button->object->Parent()->Name() == "event-mission-row")
            row = button->object->Parent();
    }
    ASSERT_TRUE(row);
    EXPECT_EQ(row->FindChild("progress")->Find<Slider>()->Value(), 0);
    row->FindChild("watch")->Find<Button>()->Click();
    host.Run(0.1);
    WatchAd();
    EXPECT_EQ(row->FindChild("progress")->Find<Slider>()->Value(), 1);
}

// --- a weapon for money

TEST_F(Offers, AGiftOfOneRoundIsFollowedByItsOffer) {
    Start(7);
    Ref<PremiumPathOfferManager> offer = PremiumPathOfferManager::Instance();
    ASSERT_TRUE(offer->ShouldShowGiftPopup());
    Ref<WeaponData> weapon = offer->CurrentOfferWeapon();
    std::string id = weapon->Id();
    offer->SetPremiumPathGiftNextGame();
    EXPECT_EQ(WeaponManager::singleGameWeapon.Get()->GetWeaponData(), weapon);
    EXPECT_FALSE(offer->ShouldShowGiftPopup() || offer->ShouldShowOfferPopupAfterGiftGame());
    GameManager::ActiveGamemode = Gamemode::Challenge;
    WeaponManager::singleGameWeapon = Ref<WeaponCustomization>();  // a dare has begun with it
    GameManager::onGameStart.Raise();
    EXPECT_FALSE(offer->ShouldShowOfferPopupAfterGiftGame()) << "a dare isn't that round";
    EXPECT_TRUE(WeaponManager::singleGameWeapon.Get());
    GameManager::ActiveGamemode = Gamemode::Classic;
    GameManager::onGameStart.Raise();
    ASSERT_TRUE(offer->ShouldShowOfferPopupAfterGiftGame());
    offer->StartOfferWithPopup();
    EXPECT_TRUE(PremiumPathOfferManager::OfferActive);

    std::string saved = DataManager::LoadString(Keys::PREMIUM_PATH_OFFER_DATA);
    Start(7, [&] { DataManager::Save(saved, Keys::PREMIUM_PATH_OFFER_DATA); });
    offer = PremiumPathOfferManager::Instance();
    EXPECT_TRUE(PremiumPathOfferManager::OfferActive) << "also in the next run";
    weapon = offer->CurrentOfferWeapon();
    ASSERT_EQ(weapon->Id(), id);
    Buy(IAPManager::Instance()->GetProductData(weapon->IapProductId())->offerProductIdentifier);
    EXPECT_TRUE(weapon->IsUnlocked());
    EXPECT_FALSE(PremiumPathOfferManager::OfferActive);
    EXPECT_FALSE(offer->CurrentOfferWeapon()) << "the next one is for higher levels";
}

// --- what the menu brings up

TEST_F(Offers, TheMenuOffersTheWeaponsOfAllLevelsThatWerePassedOnce) {
    auto countOffers = [this] {
        int count = 0;
        for (host.Run(0.2); DisplayManager::Instance()->IsPopupShowing(); host.Run(0.2)) {
            count += static_cast<bool>(Popup<AdWeaponOfferPopup>());
            DisplayManager::Instance()->RemoveAllPopups();
            MenuScreenTabManager::Instance()->OpenTab(Tab::Menu);  // some lead elsewhere
            host.Run(0.5);
        }
        return count;
    };
    Start(4);
    EXPECT_EQ(countOffers(), 0);
    LevelUp(6);
    GoTo(1);
    EXPECT_EQ(countOffers(), 2);
    GoTo(1);
    EXPECT_EQ(countOffers(), 0);
}

TEST_F(Offers, TheDailyTreatsComeByThemselvesAtTheThirdVisit) {
    const Class* treats = Class::Find("DailyRewardPopup");
    Start();
    for (int visit = 2; visit <= 4; visit++) {
        CloseAll();
        GoTo(static_cast<int>(Scenes::HeavyObjects));
        GoTo(static_cast<int>(Scenes::Menu));
        MenuScreenTabManager::onTabOpened.Raise(Tab::Menu);  // the same visit
        EXPECT_EQ(DisplayManager::Instance()->IsPopupOfClassShowing(*treats), visit == 3) << visit;
    }
}

TEST_F(Offers, WhatWaitsForThePlayerStaysAtHome) {
    Start(9);
    CloseAll();
    auto add = [](bool isWanted) {
        MenuPopupQueue::Add({PopupsUI::GetPopupUI(PopupsUI::Type::TextPopup), {}, "", [=] { return isWanted; }}, {});
    };
    add(true), add(false), add(true), add(false);
    host.Run(0.1);
    EXPECT_EQ(MenuPopupQueue::ItemsInQueue(), 3);
    DisplayManager::Instance()->RemoveAllPopups();
    SceneFadeManager::Instance()->FadeToScene(Scenes::Interlude_NormalModes);
    host.Run(2);
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing()) << "it doesn't follow him";
    GoTo(static_cast<int>(Scenes::Menu));
    EXPECT_EQ(MenuPopupQueue::ItemsInQueue(), 1);
    EXPECT_EQ(DisplayManager::Instance()->NumberOfPopupsShowing(), 1);
    DisplayManager::Instance()->RemoveAllPopups();
    host.Run(0.1);
    EXPECT_FALSE(DisplayManager::Instance()->IsPopupShowing()) << "its reason has gone";
}

TEST_F(Offers, StarsAndRemindersPayOneTicketEach) {
    Start(5);
    CloseAll();
    Answer("notifications", "yes");
    for (int i = 0; i < 2; i++) {
        for (const char* name : {"rating", "notifications"}) {
            Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(
                Content::Template(std::string("templates/popups/") + name)->Find<UIPopup>());
            if (Ref<RatingPopup> stars = popup.As<RatingPopup>()) stars->RateAppButtonClick();
            if (Ref<NotificationPopup> reminders = popup.As<NotificationPopup>()) reminders->RequestPermission();
            host.Run(5);
            CloseAll();
        }
    }
    EXPECT_EQ(LevelTicketManager::Instance()->Value(), 2);
}

/// Also of what was bought or has ended where nobody heard of it, such as on another device.
TEST_F(Offers, RemindersAreOnlyOfWhatIsStillThere) {
    using services::Notifications;
    const std::vector<std::string> ids{"premiumpath_offer_noti", "specialAdWeapon_offer_noti", "levelticket_offer_noti",
                                       "bundle_NoAdsBundle_noti", "daily_treat_3"};
    auto left = [&] {
        std::vector<std::string> found = Notifications::Scheduled();
        std::erase_if(found, [&](const std::string& id) { return std::count(ids.begin(), ids.end(), id) == 0; });
        return found;
    };
    Start(4, [&] {
        Notifications::CancelAll();
        for (const std::string& id : ids) Notifications::Schedule({id, "", "", 8 * kHour, {}});
        DataManager::Save(13, Keys::DAILY_REWARD_LAST_CLAIMED_DAY);  // the last one
        DataManager::Save(true, Keys::LEVEL_TICKET_OFFER_SHOWN);
        DataManager::Save(true, Keys::LEVEL_TICKET_OFFER_CLAIMED);
    });
    Answer("notifications", "yes");
    NotificationManager::Instance()->RequestPermission(true, Always([](bool) {}));
    host.Run(1);
    EXPECT_THAT(left(), ElementsAre());

    IAPBundleManager::Instance()->AddOffer(ProductsIAP::NoAdsBundle, DateTime::Now().AddSeconds(12 * kHour));
    EXPECT_THAT(left(), ElementsAre("bundle_NoAdsBundle_noti"));
    Wait(5 * kHour);
    Notifications::ShowDue();
    IAPBundleManager::OnInitialized.Raise();
    EXPECT_THAT(left(), ElementsAre()) << "nobody is told a second time, when it has gone";

    Notifications::Schedule({ids.front(), "", "", 5, {}});
    Clock::SetTimeScale(0);
    host.Run(16);
    EXPECT_THAT(left(), ElementsAre()) << "it comes while the game is paused, too";
    Notifications::CancelAll();
}

// --- free treats

struct FreeTreats : Offers {
    static FreePathManager& Path() { return *FreePathManager::Instance(); }
    int Opened() const { return DataManager::LoadInt(Keys::FREE_PATH_PROGRESS_INDEX); }
    void AskForTheDate() {  // as after every return from the background
        App::SetPaused(true);
        App::SetPaused(false);
        host.Run(15);
    }
};

TEST_F(FreeTreats, BeginAnewWithEachPeriod) {
    Start();
    EXPECT_TRUE(Path().HasFirstFreeReward());
    Path().RewardClaimed();
    EXPECT_FALSE(Path().HasFirstFreeReward());
    EXPECT_EQ(Opened(), 1);
    ComeHome();
    EXPECT_EQ(Opened(), 1);
    Wait(23 * kHour);
    AskForTheDate();
    EXPECT_TRUE(Path().HasFirstFreeReward()) << "also for who has never left the menu";
    Path().RewardClaimed();
    CloseAll();
    MenuScreenTabManager::Instance()->OpenTab(Tab::Shop);
    Wait(23 * kHour);
    AskForTheDate();
    EXPECT_EQ(Opened(), 0);
    Path().RewardClaimed();
    AskForTheDate();
    Path().RewardClaimed();
    EXPECT_EQ(Opened(), 0) << "the old row pays, but doesn't count for the new period";
    MenuScreenTabManager::Instance()->OpenTab(Tab::Menu);
    host.Run(0.5);
    EXPECT_TRUE(Path().HasFirstFreeReward()) << "as soon as he has left the shop";
}

TEST_F(FreeTreats, PayWhatIsCountedUpOrAllTheRest) {
    using enum RewardType;
    const struct {
        std::vector<RewardType> rewards;
        int gold, tickets, keys;
        size_t popups;
    } cases[] = {{{LevelTicket, Gold}, 1, 0, 0, 1}, {{LevelTicket, RespawnKey}, 0, 1, 1, 2}};
    for (const auto& each : cases) {
        Start();
        CloseAll();
        int gold = GoldManager::Instance()->Value(), keys = RespawnKeyManager::Instance()->Value();
        FreePathData::RewardItemData treat;
        for (RewardType type : each.rewards) treat.rewards.push_back({type, 10});
        Ref<FreeShopItem> card = World::Find<FreeShopItem>();
        card->Initialize(FreePathManager::Instance(), treat, 1);
        card->ButtonClicked();
        EXPECT_EQ(GoldManager::Instance()->Value() - gold, 10 * each.gold);
        EXPECT_EQ(LevelTicketManager::Instance()->Value(), 10 * each.tickets);
        EXPECT_EQ(RespawnKeyManager::Instance()->Value() - keys, 10 * each.keys);
        EXPECT_EQ(World::FindAll<UIPopup>().size(), each.popups);
        CloseAll();
    }
}

}  // namespace
}  // namespace Zandrel
