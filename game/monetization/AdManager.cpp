#include "game/monetization/AdManager.h"

#include "game/foundation/AudioManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/GenericPopups.h"
#include "game/foundation/SoundsManager.h"
#include "game/foundation/Statistics.h"
#include "game/foundation/Timer.h"
#include "game/monetization/AdErrorPopup.h"
#include "game/monetization/NoAdsBundleManager.h"
#include "game/round/GameManager.h"
#include "game/screens/GameOverScreen.h"
#include "game/screens/PauseScreen.h"
#include "game/startup/AnalyticsManager.h"
#include "game/startup/GameInitializer.h"
#include "game/startup/Preloader.h"

namespace Zandrel {

COMPONENT(AdManager);
COMPONENT(AdHandler);
COMPONENT(RewardedAdHandler);
COMPONENT(InterstitialAdHandler);
COMPONENT(ShowInterstitialAdManager);
COMPONENT(InterstitialMinRoundDurationHandler);

namespace {
constexpr float kStartSeconds = 6;          // so long the first screen waits for them
constexpr double kLongestAge = 55 * 60;     // of a loaded one
constexpr double kDoubleTap = 5;            // within so many seconds another request is one
constexpr float kDoubleCurrencySeconds = 8;
}  // namespace

// --- start

void AdManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

Ref<RewardedAdHandler> AdManager::RewardedAds() const { return object->Find<RewardedAdHandler>(); }
Ref<InterstitialAdHandler> AdManager::InterstitialAds() const { return object->Find<InterstitialAdHandler>(); }

void AdManager::TryInitialize() {
    if (!initializing && !initialized) InitializeAdManager();
}

/// An answer that comes later than the start waits for it still counts.
Routine AdManager::InitializeAdManager() {
    initializing = true;
    answered = false;
    services::Ads::Start(For(this, [this](bool started) {
        answered = true;
        if (!started || std::exchange(initialized, true)) return;
        OnInitSuccess.Raise();
    }));
    co_await UntilOr([this] { return answered; }, kStartSeconds);
    initializing = false;
    taskFinished = true;
}

void AdManager::LogCustomAdWatched(const std::string& adType) {
    constexpr int kFirstDays = 14;
    AnalyticsManager::LogCustomEvent("custom_ad_watched", {{"ad_type", adType}});
    int day = GameInitializer::PlayerDay;
    if (day >= 0 && day <= kFirstDays) AnalyticsManager::LogCustomEvent("impressions_day_" + std::to_string(day), {{"ad_type", adType}});
}

// --- one kept ready

void AdHandler::OnStarted() { AdManager::Instance()->OnInitSuccess.Add(For(this, [this] { LoadIfPossible(); })); }

bool AdHandler::IsAdLoaded() const { return services::Ads::IsLoaded(Kind()) && Clock::SinceStart() - loadedAt < kLongestAge; }

void AdHandler::LoadIfPossible() {
    if (!AdManager::Instance()->IsInitializedSuccessfully() || loading || IsAdLoaded() || !MayLoad()) return;
    loading = true;
    services::Ads::Load(Kind(), For(this, [this](const std::string& error) {
        loading = false;
        loadedAt = Clock::SinceStart();
        if (!error.empty()) AdDiagnostics::Log(GetClass().name == "RewardedAdHandler" ? "Rewarded" : "Interstitial", "Loading failed: " + error);
    }));
}

void AdHandler::Show(Callback<> rewarded, Callback<bool> ended) {
    showing = true;
    shownAt = Clock::RealNow();
    auto paid = std::make_shared<bool>(false);  // once, however often it is reported
    services::Ads::ShowLoaded(Kind(), {.opened = Always([] { Sounds()->PauseAllSounds(); }),
                                       .rewarded = Always([rewarded, paid] {
                                           if (!std::exchange(*paid, true)) rewarded();
                                       }),
                                       .ended = For(this, [this, ended](const std::string& error) {
                                           showing = false;
                                           Sounds()->ContinueAllSounds();
                                           if (!error.empty()) AdDiagnostics::Log("Ad", "Showing failed: " + error);
                                           LoadIfPossible();
                                           ended(error.empty());
                                       })});
}

Routine AdHandler::WaitUntilLoaded(float seconds, LocalizedString text, Callback<bool> ready) {
    Ref<LoadingPopup> popup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    if (popup) popup->UpdateText(text);
    AdManager::Instance()->TryInitialize();
    LoadIfPossible();
    co_await UntilOr(
        [this] {
            LoadIfPossible();
            return IsAdLoaded();
        },
        seconds);
    if (popup) popup->Close();
    ready(IsAdLoaded());
}

// --- with a reward

void RewardedAdHandler::TryShowAd(RewardedAdTypes type, Callback<> reward) {
    if (IsAdShowing()) return;  // a second tap
    if (IsAdLoaded()) return ShowRewardedAd(type, reward);
    WaitUntilLoaded(maxSecondsToWait, loadingAdStringL, For(this, [this, type, reward](bool ready) {
                        ready ? ShowRewardedAd(type, reward) : ShowError(type, reward);
                    }));
}

void RewardedAdHandler::ShowRewardedAd(RewardedAdTypes type, Callback<> reward) {
    auto earned = std::make_shared<bool>(false);
    Show(Always([earned] { *earned = true; }), For(this, [this, type, reward, earned](bool shown) {
             if (!shown) return ShowError(type, reward);
             // A reward may be reported a little after the end.
             AfterReal(this, *earned ? 0 : waitForRewardAfterCloseSeconds, [this, type, reward, earned] {
                 if (*earned) {
                     AdManager::Instance()->LogCustomAdWatched(std::string(NameOf(type)));
                     reward();
                     onRewardedAdWatched.Raise();
                     DataManager::SaveSavefile();
                 }
                 onAdClosed.Raise();
             });
         }));
}

void RewardedAdHandler::ShowError(RewardedAdTypes type, Callback<> reward) {
    Ref<AdErrorPopup> popup = DisplayManager::Instance()->CreatePopup(adErrorPopup).As<AdErrorPopup>();
    if (!popup) return;
    popup->onConsentLinkFlowFinished.Add(For(this, [this, type, reward](bool started) {
        if (started) TryShowAd(type, reward);
    }));
}

// --- between rounds

void InterstitialAdHandler::OnStarted() {
    AdHandler::OnStarted();
    GameManager::onGameStart.Add(this, &AdHandler::LoadIfPossible);
    GameManager::onGameOver.Add(this, &AdHandler::LoadIfPossible);
}

bool InterstitialAdHandler::MayLoad() const { return !NoAdsBundleManager::RemovedAdsActive; }

void InterstitialAdHandler::TryShowAd(InterstitialAdTypes type) {
    if (!IsAdLoaded() || IsAdShowing()) return OnAdFailed.Raise();
    Show({}, For(this, [this, type](bool shown) {
             if (shown) AdManager::Instance()->LogCustomAdWatched(std::string(NameOf(type)));
             shown ? OnAdWatched.Raise() : OnAdFailed.Raise();
         }));
}

void InterstitialAdHandler::ForceLoadInterstitialForDoubleCurrency(float maxSecondsToWait, Callback<> success, Callback<> failed) {
    WaitUntilLoaded(maxSecondsToWait, {}, For(this, [success, failed](bool ready) { ready ? success() : failed(); }));
}

// --- when one comes

void ShowInterstitialAdManager::OnCreated() {
    GameManager::onGameStart.Add(this, &ShowInterstitialAdManager::OnGameStart);
    GameManager::onGameEnd.Add(this, &ShowInterstitialAdManager::OnGameEnd);
    GameOverScreen::OnAdState.Add(this, &ShowInterstitialAdManager::TryShowInterstitialAfterRound);
    PauseScreen::OnHomeButtonClicked.Add(this, &ShowInterstitialAdManager::TryShowInterstitialAfterRound);
    Ref<InterstitialAdHandler> ads = object->Find<InterstitialAdHandler>();
    ads->OnAdWatched.Add(this, &ShowInterstitialAdManager::OnAdWatched);
    ads->OnAdFailed.Add(this, &ShowInterstitialAdManager::OnAdFailed);
}

void ShowInterstitialAdManager::OnGameStart() {
    gamesCounter++;
    DataManager::SaveSavefile();
}

/// A product that removes advertisements keeps those away that come by themselves; the pass also those that pay for a
/// doubled currency.
bool ShowInterstitialAdManager::CanShowInterstitialAdType(InterstitialAdTypes type) {
    if (NoAdsBundleManager::RemovedAdsActive) return false;
    if (type == InterstitialAdTypes::DoubleCurrencyForced) return true;
    return !DataManager::LoadBool(DataManagerKeys::REMOVE_ADS_OLD) && !DataManager::LoadBool(DataManagerKeys::FIRST_IAP_AD_REMOVE);
}

bool ShowInterstitialAdManager::ShouldShowAdAfterRound() const {
    bool isNewPlayer = Statistics::TotalClassicGamesPlayed() < initiallyPreventAds || Statistics::GamesPlayedThisInstall() < 2;
    bool longEnough = object->Find<InterstitialMinRoundDurationHandler>()->DidTimerExpire();
    return CanShowInterstitialAdType(InterstitialAdTypes::Forced) && !isNewPlayer && !hasWatchedAdBeforeTheRound && longEnough &&
           gamesCounter >= gamesAdInterval && !GameManager::GameFaulty;
}

void ShowInterstitialAdManager::TryShowInterstitialAfterRound() {
    if (!ShouldShowAdAfterRound()) return OnWatchedOrFailed.Raise();
    beforeRound = false;
    std::string state = object->Find<InterstitialAdHandler>()->IsAdLoaded() ? "loaded" : "not_loaded";
    AnalyticsManager::LogCustomEvent("interstitial_after_round", {{"ad_state", state}});
    ShowInterstitialAd(InterstitialAdTypes::Forced);
}

void ShowInterstitialAdManager::ShowBeforeRound(InterstitialAdTypes type) {
    beforeRound = true;
    ShowInterstitialAd(type);
}

void ShowInterstitialAdManager::ShowInterstitialAd(InterstitialAdTypes type) {
    CanShowInterstitialAdType(type) ? object->Find<InterstitialAdHandler>()->TryShowAd(type) : OnWatchedOrFailed.Raise();
}

void ShowInterstitialAdManager::OnAdWatched() {
    gamesCounter = 0;
    hasWatchedAdBeforeTheRound = beforeRound;
    OnWatched.Raise();
    OnWatchedOrFailed.Raise();
}

void InterstitialMinRoundDurationHandler::OnCreated() {
    using Self = InterstitialMinRoundDurationHandler;
    GameManager::onGameStart.Add(this, &Self::OnGameStart);
    for (auto* event : {&GameManager::onGameEnd, &GameManager::onGamePause, &GameManager::onGameOver}) event->Add(this, &Self::Pause);
    for (auto* event : {&GameManager::onGameResume, &GameManager::onGameRespawn}) event->Add(this, &Self::Resume);
    minRoundTimer->onTimerExpired.Add(this, &Self::OnExpired);
}

void InterstitialMinRoundDurationHandler::OnGameStart() {
    didTimerExpire = false;
    minRoundTimer->StartTimer(static_cast<float>(minRoundDurationForAdInSeconds));
}
void InterstitialMinRoundDurationHandler::Resume() {
    if (!didTimerExpire) minRoundTimer->StartTimer();
}

}  // namespace Zandrel
