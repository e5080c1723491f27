#include "game/menu/ads/AdHandlers.h"

#include <fmt/format.h>

#include "game/collection/NoAdsPass.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/round/GameManager.h"
#include "game/round/Statistics.h"

namespace Zandrel {

COMPONENT(AdHandler);
COMPONENT(RewardedAdHandler);
COMPONENT(InterstitialAdHandler);

using services::Ads;

namespace {
constexpr double MAX_AD_AGE = 55 * 60, kShortAge = 60;  // seconds
constexpr double AD_OPENING_SECONDS = 5;                // within so many of a show, another request is a double tap
}  // namespace

// --- one kept ready

void AdHandler::OnCreated() {
    AdManager* manager = object->Find<AdManager>().Get();
    manager->OnInitSuccess.Add(this, &AdHandler::Initialize);
}

void AdHandler::Initialize() {
    isInitialized = true;
    LoadFirst();
}

bool AdHandler::IsAdLoaded() const {
    return PrivacyConsent::CanRequestAds() && Ads::IsLoaded(Kind()) &&
           Clock::SinceStart() - loadedAt < (expireAdsAfterOneMinute ? kShortAge : MAX_AD_AGE);
}

void AdHandler::Record(const std::string& message) { AdDiagnostics::Log(std::string(Names().source), message); }

void AdHandler::Report(const std::string& event, const std::string& what, const Ads::Error& error) {
    Analytics::LogCustomEvent(event, {{"ad_error_code", error ? std::to_string(error.code) : "UNKNOWN"},
                                      {"ad_error_domain", error ? error.domain : "UNKNOWN"}});
    if (error) Record(what + error.Describe());
}

void AdHandler::LoadAutomatically() {
    if (!onlyManualAdLoads) return LoadIfPossible();
    CLogger::Log(fmt::format("[{}]: Automatic load skipped (test flag onlyManualAdLoads)", GetClass().name));
}

/// Who has said No isn't even asked for one.
bool AdHandler::MayLoad() const { return !preventAllAdLoads && PrivacyConsent::CanRequestAds(); }

void AdHandler::LoadIfPossible() {
    if (!isInitialized || isLoadingAd) return;
    if (!MayLoad()) return OnLoadFinished();
    if (IsAdLoaded()) return;
    if (Ads::IsLoaded(Kind()))
        CLogger::Log(fmt::format("[{}]: Ad lifetime expired, loading a new one", GetClass().name));
    isLoadingAd = true;
    Analytics::LogEvent(fmt::format("loading_{}", Names().event));
    Ads::Load(Kind(), AdDiagnostics::Answer(
                          this, [this](const Ads::Error& error) { error ? OnLoadFailed(error) : OnLoaded(); }));
}

void AdHandler::OnLoaded() {
    isLoadingAd = false;
    loadedAt = Clock::SinceStart();
    OnLoadFinished();
    CLogger::Log(fmt::format("[{}]: {} ad loaded!", GetClass().name, Names().source));
    Analytics::LogEvent(fmt::format("loading_{}_success", Names().event));
    AnalyticsBackendManager::SetCustomCrashReportKey(fmt::format("{}_ad_response_id", Names().event),
                                                     Ads::ResponseId(Kind()));
}

void AdHandler::OnLoadFailed(const Ads::Error& error) {
    isLoadingAd = false;
    OnLoadFinished();
    CLogger::Log(fmt::format("[{}]: Loading {} ad failed!", GetClass().name, Names().log));
    Report(fmt::format("loading_{}_error", Names().event), "Loading failed: ", error);
}

Routine AdHandler::WaitUntilLoaded(float seconds, Callback<bool> ready) {
    Ref<AdManager> manager = AdManager::Instance();
    double deadline = Clock::RealNow() + seconds;
    Ref<LoadingPopup> popup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    if (!isInitialized) {
        CLogger::Log(fmt::format("[{}]: Not initialized yet!", GetClass().name));
        if (popup) popup->UpdateText(manager->InitAdManagerStringL());
        co_await manager->TryInitializeRoutine(false, seconds);
    }
    if (isInitialized) {
        CLogger::Log(fmt::format("[{}]: Ad not loaded yet", GetClass().name));
        if (popup) popup->UpdateText(loadingAdStringL);
        LoadIfPossible();
        co_await Until([this, deadline] { return !isLoadingAd || Clock::RealNow() >= deadline; });
        if (!IsAdLoaded()) {
            Record(fmt::format("No {}ad ready within {}s, {}",
                               Kind() == Ads::Kind::Interstitial ? "double currency " : "", seconds,
                               isLoadingAd ? "the ad request is still running" : "no ad request running"));
        }
    }
    if (LoadingPopup::Finish(popup)) ready(IsAdLoaded());
}

// --- with a reward

void RewardedAdHandler::TryShowAd(RewardedAdTypes type, const Reward& reward) {
    CLogger::Log("[RewardedAdHandler]: TryShowAd() called");
    if (showingAd) {
        if (Clock::RealNow() - showingAdShownAt < AD_OPENING_SECONDS)
            return CLogger::Log("[RewardedAdHandler]: An ad is showing already, tap ignored");
        CLogger::LogWarning("[RewardedAdHandler]: The shown ad never reported its close, handling it as closed");
        Record("Close callback never arrived, handled as closed on the next tap");
        Shown lost = std::exchange(showingAd, nullptr);
        Sounds()->ContinueAllSounds(SoundsManager::Silence::Advertisement);
        if (lost->isEarned) return GrantReward(lost);
    }
    if (PrivacyConsent::IsConsentChoiceMissing()) {
        CLogger::Log("[RewardedAdHandler]: Not initialized yet, privacy choice missing!");
        return ShowAdErrorPopup(type, reward);
    }
    if (IsAdLoaded() && !forceAdLoadErrorPopup) return ShowRewardedAd(type, reward);
    WaitUntilLoaded(maxSecondsToWait, For(this, [this, type, reward](bool ready) {
                        ready && !forceAdLoadErrorPopup ? ShowRewardedAd(type, reward) : ShowAdErrorPopup(type, reward);
                    }));
}

void RewardedAdHandler::ShowRewardedAd(RewardedAdTypes type, const Reward& reward) {
    Shown ad = std::make_shared<ShownAd>(ShownAd{type, reward});
    showingAd = ad;
    showingAdShownAt = Clock::RealNow();
    Ads::ShowLoaded(
        Kind(), {.opened = Always([] { Sounds()->PauseAllSounds(SoundsManager::Silence::Advertisement); }),
                 .rewarded = AdDiagnostics::Answer(this, [this, ad] { OnRewardEarned(ad); }),
                 .ended = AdDiagnostics::Answer(this, [this, ad](const Ads::Error& error) { OnAdEnded(ad, error); })});
}

/// The player is paid when the advertisement is gone, so that he sees it.
void RewardedAdHandler::OnRewardEarned(const Shown& ad) {
    ad->isEarned = true;
    if (showingAd != ad) GrantReward(ad);
}

void RewardedAdHandler::OnAdEnded(const Shown& ad, const Ads::Error& error) {
    if (std::exchange(ad->isOver, true)) return;  // told twice
    if (showingAd && showingAd != ad) return;     // the player was faster, and sees the next one
    showingAd = nullptr;
    Sounds()->ContinueAllSounds(SoundsManager::Silence::Advertisement);
    if (error) CLogger::Log("[RewardedAdHandler]: Ad display failed!");
    if (error) Report("rewarded_display_failed", "Showing failed: ", error);
    if (error && !ad->isEarned) {
        ad->isPaid = true;  // nothing was seen
        LoadAutomatically();
        return ShowAdErrorPopup(ad->type, ad->reward);
    }
    if (ad->isEarned) GrantReward(ad);
    LoadAutomatically();
    CloseAfterLateReward(ad);
}

void RewardedAdHandler::GrantReward(const Shown& ad) {
    if (std::exchange(ad->isPaid, true)) return;
    AdManager::Instance()->LogCustomAdWatched(std::string(NameOf(ad->type)));
    AdDiagnostics::Guard("Reward callback threw", ad->reward);
    onRewardedAdWatched.Raise();
    DataManager::SaveSavefile();
}

Routine RewardedAdHandler::CloseAfterLateReward(Shown ad) {
    co_await UntilOr([ad] { return ad->isPaid; }, waitForRewardAfterCloseSeconds);
    onAdClosed.Raise();
}

void RewardedAdHandler::ShowAdErrorPopup(RewardedAdTypes type, const Reward& reward) {
    Ref<AdErrorPopup> popup = DisplayManager::Instance()->CreatePopup(adErrorPopup).As<AdErrorPopup>();
    if (!popup) return;
    popup->onConsentLinkFlowFinished.Add(For(this, [this, type, reward](bool started) {
        if (started) TryShowAd(type, reward);
    }));
}

// --- between rounds

void InterstitialAdHandler::Initialize() {
    GameManager::onGameStart.Add(this, &InterstitialAdHandler::LoadAutomatically);
    GameManager::onGameOver.Add(this, &InterstitialAdHandler::LoadAutomatically);
    AdHandler::Initialize();
}

void InterstitialAdHandler::LoadFirst() {
    preventFirstAdLoad || preventAllAdLoads || onlyManualAdLoads ? OnLoadFailed({}) : LoadIfPossible();
}

bool InterstitialAdHandler::MayLoad() const { return AdHandler::MayLoad() && !NoAdsPass::RemovedAdsActive; }

void InterstitialAdHandler::TryShowAd(InterstitialAdTypes type) {
    if (isAdShowing) return;
    CLogger::Log("[InterstitialAdHandler]: Try showing interstitial ad");
    if (!IsInitialized()) CLogger::Log("[InterstitialAdHandler]: Not initialized yet!");
    if (!IsAdLoaded()) {
        if (PrivacyConsent::CanRequestAds() && Ads::IsLoaded(Kind()))
            CLogger::Log("[InterstitialAdHandler]: Ad lifetime expired, not showing it");
        return AdFinished(false);
    }
    CLogger::Log("[InterstitialAdHandler]: Showing interstital ad");
    lastShownAdType = type;
    isAdShowing = true;
    Ads::ShowLoaded(Kind(), {.opened = Always([] { Sounds()->PauseAllSounds(SoundsManager::Silence::Advertisement); }),
                             .rewarded = {},
                             .ended = AdDiagnostics::Answer(this, [this](const Ads::Error& error) {
                                 if (error) CLogger::Log("[InterstitialAdHandler]: Ad display failed!");
                                 if (error) Report("interstitial_display_failed", "Showing failed: ", error);
                                 AdFinished(!error);
                             })});
}

void InterstitialAdHandler::AdFinished(bool isWatched) {
    isAdShowing = false;
    if (isWatched) LogWatched();
    isWatched ? OnAdWatched.Raise() : OnAdFailed.Raise();
    if (isWatched) LoadAutomatically();
    Sounds()->ContinueAllSounds(SoundsManager::Silence::Advertisement);
}

void InterstitialAdHandler::LogWatched() {
    AdManager::Instance()->LogCustomAdWatched(std::string(NameOf(lastShownAdType)));
    if (lastShownAdType == InterstitialAdTypes::DoubleCurrencyForced) {
        Analytics::LogCustomEvent("double_currency",
                                  {{"currency_mode", std::string(NameOf(DoubleCurrencyManager::Active()))}});
    }
    static const DateTime kSince = DateTime::Of(2024, 4, 13, 12);  // older players have seen theirs long ago
    if (DataManager::LoadBool(DataManagerKeys::FIRST_INTERSTITIAL) || AppState::AppInstallDate.Get() < kSince) return;
    DataManager::Save(true, DataManagerKeys::FIRST_INTERSTITIAL);
    Analytics::LogCustomEvent("first_interstitial_new",
                              {{"total_playtime_seconds", Statistics::TotalPlayTime()},
                               {"player_level", PlayerLevelManager::Instance()->CurrentLevel()}});
}

void InterstitialAdHandler::ForceLoadInterstitialForDoubleCurrency(float maxSecondsToWait, Callback<> success,
                                                                   Callback<> failed) {
    if (PrivacyConsent::IsConsentChoiceMissing()) return failed();
    WaitUntilLoaded(maxSecondsToWait, For(this, [success, failed](bool ready) { ready ? success() : failed(); }));
}

}  // namespace Zandrel
