#include <gtest/gtest.h>

#include "game/collection/BackgroundData.h"
#include "game/collection/BoxData.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/menu/gameover/GameOverScreen.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "game/round/GameManager.h"
#include "services/Preferences.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using Keys = DataManagerKeys;

// --- with a reward

struct RewardedAds : Menu {
    std::string heard;  // what the game was told, in order
    void Start() {
        Menu::Start();
        Ads()->onAdClosed.Add(Always([this] { heard += "closed "; }));
        DataManager::onBeforeSavingSavefile.Add(Always([this] { heard += "saved "; }));
    }
    static Ref<RewardedAdHandler> Ads() { return AdManager::Instance()->RewardedAds(); }
    /// As it stands on cards and sheets.
    Ref<Object> MakeButton(Ref<Customization> look) {
        Ref<Object> screen = World::Create("screen");
        screen->SetRectangle({});
        screen->Add<Canvas>();
        Ref<Object> button = World::Instantiate(Content::Template("templates/widgets/ad-buy-button"), screen);
        button->Find<AdBuyButton>()->Initialize(look, CustomizationAdBuyButton::Source::InventoryUpgradePanel);
        host.Frame();
        return button;
    }
    void Ask() {
        Ads()->TryShowAd(RewardedAdTypes::FreePath, [this] { heard += "paid "; });
        host.Run(0.1);
    }
};

TEST_F(RewardedAds, PayOnceWhateverTheNetworkSays) {
    const struct {
        const char *name, *value, *heard;
    } cases[] = {
        {"ad-reward", "", "paid saved closed "},
        {"ad-reward", "twice ok", "paid saved closed "},
        {"ad-reward", "late 0.3 ok", "paid saved closed "},
        {"ad-reward", "late 2 ok", "closed paid saved "},
        {"ad-reward", "none", "closed "},
        {"ad-close", "twice ok", "paid saved closed "},
        {"ad-close", "never", "paid saved closed "},
        {"ad-close", "broken", "paid saved closed "},
    };
    for (auto& each : cases) {
        Start();
        Answer(each.name, each.value);
        heard = "";
        Ask();
        Ask();  // a second tap
        WatchAd();
        host.Run(6);
        EXPECT_EQ(heard, each.heard) << each.name << " " << each.value;
        EXPECT_FALSE(IsAdShown());
        Answer(each.name, "");
    }
}

TEST_F(RewardedAds, EndInTheirOwnTimeOnly) {
    Start();
    Answer("ad-close", "late 3 ok");
    heard = "";
    Ask();
    WatchAd();
    Ask();
    EXPECT_EQ(heard, "paid saved ") << "a tap is enough to see that it is gone";
    Ask();
    host.Run(4);
    EXPECT_TRUE(IsAdShown());
    EXPECT_EQ(heard, "paid saved ") << "the end of the first one is no end of the second";
}

TEST_F(RewardedAds, AreExplainedWhenTheyDontCome) {
    const std::pair<const char*, const char*> cases[] = {
        {"ad-load", "no network"}, {"ad-show", "broken"}, {"ad-show", "never"}};
    for (auto [name, value] : cases) {
        Answer(name, value);
        Start();
        heard = "";
        Ask();
        host.Run(9);
        Ref<AdErrorPopup> popup = World::Find<AdErrorPopup>();
        ASSERT_TRUE(popup) << name << " " << value;
        EXPECT_FALSE(World::Find<LoadingPopup>());
        EXPECT_EQ(heard, "");
        Answer(name, "");
        popup->onConsentLinkFlowFinished.Raise(true);  // they have started meanwhile
        WatchAd();
        host.Run(1);
        EXPECT_EQ(heard, "paid saved closed ") << name << " " << value;
    }
}

TEST_F(RewardedAds, TellTheSupportWhatWentWrongInTheGame) {
    Start();
    heard = "";
    Ads()->onRewardedAdWatched.Add(Always([] { throw std::runtime_error("no such mission"); }));
    Ads()->TryShowAd(RewardedAdTypes::FreePath, [] { throw std::runtime_error("no such treat"); });
    host.Run(0.1);
    WatchAd();
    host.Run(1);
    EXPECT_EQ(heard, "saved closed ") << "the game goes on";
    std::string report = AdDiagnostics::GetReport();
    for (const char* fault : {"Ad callback: Reward callback threw: no such treat", "no such mission"})
        EXPECT_NE(report.find(fault), std::string::npos) << report;
}

TEST_F(RewardedAds, StopWithAPlayersNoUntilHeThinksBetterOfIt) {
    Answer("consent-region", "asked");
    Answer("consent-form", "yes");
    Start();
    ASSERT_TRUE(Ads()->IsAdLoaded());
    auto choose = [this](const char* choice) {
        Answer("consent-form", choice);
        PrivacyConsent::ShowPrivacyOptionsForm({});
        host.Run(1);
    };
    choose("no");
    GameManager::onGameStart.Raise();
    EXPECT_FALSE(AdManager::Instance()->InterstitialAds()->IsLoadingAd()) << "none is even asked for";
    Ask();
    EXPECT_FALSE(IsAdShown());
    Ref<AdErrorPopup> popup = World::Find<AdErrorPopup>();
    ASSERT_TRUE(popup) << "he is told why, at once";
    Answer("consent-form", "yes");
    bool started = false;
    AdManager::Instance()->TryInitializeWithLoadingPopup(true, Always([&](bool success) { started = success; }));
    host.Run(3);
    EXPECT_TRUE(started);
    EXPECT_TRUE(Ads()->IsAdLoaded());
    for (const char* name : {"consent-region", "consent-form"}) Answer(name, "");
}

TEST_F(RewardedAds, GrowOldInTheBackground) {
    Start();
    ASSERT_TRUE(Ads()->IsAdLoaded());
    host.Frame(56 * 60);
    EXPECT_FALSE(Ads()->IsAdLoaded());
    heard.clear();  // who leaves has saved
    Ask();
    WatchAd();
    EXPECT_EQ(heard.substr(0, 5), "paid ") << "a fresh one came";
}

TEST_F(RewardedAds, MayStartLate) {
    Answer("ads", "late 12 ok");
    Start();
    EXPECT_EQ(engine::Scenes::ActiveIndex(), 1) << "the game doesn't wait for them";
    EXPECT_FALSE(AdManager::Instance()->IsInitializedSuccessfully());
    host.Run(12);
    EXPECT_TRUE(Ads()->IsAdLoaded());
}

TEST_F(RewardedAds, UnlockLooksOfWeaponsBoxesAndTheScenery) {
    Start();
    CloseAll();
    auto offered = [](Ref<AdvancedUnlockable> item) {
        for (Ref<Customization> look : item->GetCustomizable()->Customizations()) {
            if (look->AdsToWatch() > 0 && !look->IsUnlocked()) return look;
        }
        return Ref<Customization>();
    };
    std::vector<Ref<Customization>> looks{offered(Database::DefaultWeapon()), offered(Database::GetBackgroundData())};
    for (Ref<BoxData> box : Database::GetAllBoxData()) looks.push_back(offered(box));
    std::erase(looks, Ref<Customization>());
    ASSERT_GE(looks.size(), 3u);
    looks.resize(3);
    for (Ref<Customization> look : looks) {
        Ref<Object> button = MakeButton(look);
        for (int i = 0; i < look->AdsToWatch(); i++) {
            EXPECT_FALSE(look->IsUnlocked());
            button->Find<Button>()->Click();
            host.Run(0.1);
            WatchAd();
        }
        EXPECT_TRUE(look->IsUnlocked()) << look->TrackingName();
        CloseAll();
    }
}

TEST_F(RewardedAds, CountForAWeaponOnlyThreeTimesInTwelveHours) {
    Start();
    CloseAll();
    Ref<WeaponCustomization> skin = Content::Find<WeaponCustomization>("catalogue/weapons/bumper#bumper_sky");
    Ref<Object> button = MakeButton(skin);
    for (int i = 1; i <= 4; i++) {
        button->Find<Button>()->Click();
        host.Run(0.1);
        EXPECT_EQ(IsAdShown(), i <= 3);
        if (IsAdShown()) WatchAd();
    }
    EXPECT_TRUE(World::Find<AdLimitPopup>());
    CloseAll();
    EXPECT_FALSE(skin->IsUnlocked());
    Clock::SetDeviceTime(Clock::DeviceTime() + 12 * 3600 + 1);
    button->Find<Button>()->Click();
    host.Run(0.1);
    WatchAd();
    EXPECT_TRUE(skin->IsUnlocked());
}

// --- between rounds

struct AdsBetweenRounds : Menu {
    int answers = 0;
    /// However many rounds the game leaves between two of them.
    struct {
        template <class T>
        void operator()(std::string_view name, T& field) const {
            if (name == "gamesAdInterval") field = 1;
        }
    } everyRound;
    void Start(int gamesEver = 10, int gamesHere = 10, const std::function<void()>& save = {}) {
        Menu::Start(5, [&] {
            DataManager::Save(gamesEver, Keys::TOTAL_CLASSIC_GAMES_PLAYED);
            DataManager::Save(gamesHere, Keys::GAMES_PLAYED_THIS_INSTALL);
            if (save) save();
        });
        CloseAll();
        Rules()->VisitFields(everyRound);
        answers = 0;
        ShowInterstitialAdManager::OnWatchedOrFailed.Add(Always([this] { answers++; }));
    }
    static Ref<ShowInterstitialAdManager> Rules() { return AdManager::Instance()->InterstitialRules(); }
    void Run(double seconds) {
        for (int i = 0; i < seconds * 10; i++) host.Frame(0.1);
    }
    /// Whether an advertisement follows.
    bool Play(double seconds, double paused = 0) {
        GameManager::onGameStart.Raise();
        Run(seconds);
        GameManager::onGamePause.Raise();
        Run(paused);
        GameManager::onGameResume.Raise();
        Run(0.5);
        GameManager::onGameOver.Raise();
        answers = 0;
        GameOverScreen::OnAdState.Raise();
        host.Run(0.1);
        bool shown = IsAdShown();
        EXPECT_EQ(answers, !shown);
        if (shown) WatchAd();
        EXPECT_EQ(answers, 1);
        GameManager::onGameEnd.Raise();
        return shown;
    }
};

TEST_F(AdsBetweenRounds, ComeAfterLongRoundsOfPlayersWhoKnowTheGame) {
    Start();
    EXPECT_TRUE(Play(21));
    EXPECT_FALSE(Play(15, 10)) << "pauses don't count";
    EXPECT_TRUE(Play(21));
    Start(1);
    EXPECT_FALSE(Play(21));
    EXPECT_TRUE(Play(21)) << "the third round of his life";
    Start(10, 0);
    EXPECT_FALSE(Play(21)) << "the first one on this device";
    EXPECT_TRUE(Play(21));
}

TEST_F(AdsBetweenRounds, EndForWhoHasPaid) {
    for (auto* key : {&Keys::REMOVE_ADS_OLD, &Keys::FIRST_IAP_AD_REMOVE, &Keys::REMOVE_ADS_BUNDLE}) {
        Start(10, 10, [key] { DataManager::Save(true, *key); });
        EXPECT_FALSE(Play(21)) << key->Value;
        bool forDoubledGold =
            ShowInterstitialAdManager::CanShowInterstitialAdType(InterstitialAdTypes::DoubleCurrencyForced);
        EXPECT_EQ(forDoubledGold, key != &Keys::REMOVE_ADS_BUNDLE) << key->Value;
    }
}

TEST_F(AdsBetweenRounds, ComeOnceForARound) {
    Start();
    Rules()->ShowDoubleCurrencyInterstitial();
    WatchAd();
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(Play(21));
    EXPECT_TRUE(Play(21));
}

TEST_F(AdsBetweenRounds, NeverHoldUpTheGame) {
    for (const char* answer : {"broken", "never"}) {
        Start();
        Answer("ad-show", answer);
        Rules()->ShowDoubleCurrencyInterstitial();
        Run(6);
        EXPECT_EQ(answers, 1) << answer;
        Answer("ad-show", "");
    }
}

TEST_F(AdsBetweenRounds, AreRememberedWhenSomebodyLeavesToDodgeThem) {
    constexpr double kMinute = 60;
    Start();
    auto isDue = [] {
        return !services::Preferences::Get("ShowInterstitialAdManager.PunishmentDeadlineUtcTicks").empty();
    };
    GameManager::onGameStart.Raise();
    Run(10);
    App::SetPaused(true);
    EXPECT_FALSE(isDue()) << "so short a round has none";
    App::SetPaused(false);
    Run(12);
    App::SetPaused(true);
    EXPECT_TRUE(isDue());
    App::SetPaused(false);
    EXPECT_FALSE(isDue()) << "he is back";

    // As the next run finds it.
    std::string deadline = std::to_string(DateTime::UtcNow().AddSeconds(10 * kMinute).Ticks());
    Start(10, 10,
          [&] { services::Preferences::Set("ShowInterstitialAdManager.PunishmentDeadlineUtcTicks", deadline); });
    EXPECT_TRUE(Rules()->CanShowPunishmentInterstitial());
    Clock::SetDeviceTime(Clock::DeviceTime() + 11 * kMinute);
    EXPECT_FALSE(Rules()->CanShowPunishmentInterstitial());
}

}  // namespace
}  // namespace Zandrel
