#include "game/menu/ads/ShowInterstitialAdManager.h"

#include <charconv>

#include "game/collection/NoAdsPass.h"
#include "game/collection/RemoteConfigManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/round/GameManager.h"
#include "game/round/Statistics.h"
#include "services/Preferences.h"

namespace Zandrel {

COMPONENT(InterstitialMinRoundDurationHandler);
COMPONENT(ShowInterstitialAdManager);

using services::Preferences;

namespace {
/// Stands beside the save: it has to be written at once, and belongs to this device alone.
const std::string PUNISHMENT_DEADLINE_KEY = "ShowInterstitialAdManager.PunishmentDeadlineUtcTicks";
}  // namespace

// --- how long the round runs

void InterstitialMinRoundDurationHandler::OnCreated() {
    using Self = InterstitialMinRoundDurationHandler;
    GameManager::onGameStart.Add(this, &Self::OnGameStart);
    for (auto* event : {&GameManager::onGameEnd, &GameManager::onGamePause, &GameManager::onGameOver})
        event->Add(this, &Self::Pause);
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

// --- when one comes

void ShowInterstitialAdManager::OnCreated() {
    GameManager::onGameStart.Add(this, &ShowInterstitialAdManager::OnGameStart);
    GameManager::onGameEnd.Add(this, &ShowInterstitialAdManager::OnGameEnd);
    for (auto* event : {&OnAdState, &OnHomeButtonClicked})
        event->Add(this, &ShowInterstitialAdManager::TryShowInterstitialAfterRound);
    RemoteConfigManager::onInitialized.Add(this, &ShowInterstitialAdManager::OnRemoteConfigInitialized);
    Ref<InterstitialAdHandler> ads = object->Find<InterstitialAdHandler>();
    ads->OnAdWatched.Add(this, &ShowInterstitialAdManager::OnAdWatched);
    ads->OnAdFailed.Add(this, &ShowInterstitialAdManager::StepOver);
}

void ShowInterstitialAdManager::OnRemoteConfigInitialized() {
    initiallyPreventAds = RemoteConfigManager::GetCount("initially_prevent_ads", initiallyPreventAds);
    if (RemoteConfigManager::GetRemoteConfigBool("show_ad_after_first_game_end", false)) gamesCounter = gamesAdInterval;
}

void ShowInterstitialAdManager::OnGameStart() {
    isRoundRunning = true;
    gamesCounter++;
    DataManager::SaveSavefile();
}

/// A product that removes advertisements keeps those away that come by themselves; the pass also those that pay for a
/// doubled currency.
bool ShowInterstitialAdManager::CanShowInterstitialAdType(InterstitialAdTypes type) {
    if (NoAdsPass::RemovedAdsActive) return false;
    if (type == InterstitialAdTypes::DoubleCurrencyForced) return true;
    return !DataManager::LoadBool(DataManagerKeys::REMOVE_ADS_OLD) &&
           !DataManager::LoadBool(DataManagerKeys::FIRST_IAP_AD_REMOVE);
}

bool ShowInterstitialAdManager::InitiallyPreventGameEndAd() const {
    return Statistics::TotalClassicGamesPlayed() < initiallyPreventAds || Statistics::GamesPlayedThisInstall() < 2;
}

bool ShowInterstitialAdManager::ShouldShowAdAfterRound() const {
    bool longEnough = object->Find<InterstitialMinRoundDurationHandler>()->DidTimerExpire();
    return CanShowInterstitialAdType(InterstitialAdTypes::Forced) && !InitiallyPreventGameEndAd() &&
           !hasWatchedAdBeforeTheRound && longEnough && gamesCounter >= gamesAdInterval && !GameManager::GameFaulty;
}

void ShowInterstitialAdManager::Log(const std::string& event) const {
    Analytics::LogCustomEvent(
        event, {{"ad_state", object->Find<InterstitialAdHandler>()->IsAdLoaded() ? "loaded" : "not_loaded"}});
}

void ShowInterstitialAdManager::TryShowInterstitialAfterRound() {
    isRoundRunning = false;
    if (!ShouldShowAdAfterRound()) {
        DisarmPunishment();
        return OnWatchedOrFailed.Raise();
    }
    Log("interstitial_after_round");
    ShowInterstitialAd(InterstitialAdTypes::Forced);
}

void ShowInterstitialAdManager::ShowDoubleCurrencyInterstitial() {
    Log("interstitial_double_currency");
    ShowInterstitialAd(InterstitialAdTypes::DoubleCurrencyForced);
}

void ShowInterstitialAdManager::TryShowPunishmentInterstitial() {
    Log("interstitial_punishment");
    punishmentInterstitialAdLoadingPopup = DisplayManager::Instance()->CreatePopup(PopupsUI::Type::Loading);
    ShowInterstitialAd(InterstitialAdTypes::PunishmentForced);
}

void ShowInterstitialAdManager::ShowInterstitialAd(InterstitialAdTypes type) {
    if (object->Find<InterstitialAdHandler>()->IsAdShowing()) return;  // its end answers this one, too
    current = type;
    if (!CanShowInterstitialAdType(type)) return StepOver();
    isForcedAdPending = type != InterstitialAdTypes::DoubleCurrencyForced;
    object->Find<InterstitialAdHandler>()->TryShowAd(type);
}

void ShowInterstitialAdManager::OnAdWatched() {
    gamesCounter = 0;
    if (current != InterstitialAdTypes::Forced) hasWatchedAdBeforeTheRound = true;
    OnWatched.Raise();
    StepOver();
}

void ShowInterstitialAdManager::StepOver() {
    isForcedAdPending = false;
    DisarmPunishment();
    if (punishmentInterstitialAdLoadingPopup) punishmentInterstitialAdLoadingPopup->Close();
    punishmentInterstitialAdLoadingPopup = {};
    OnWatchedOrFailed.Raise();
}

// --- who leaves to dodge one

/// Who comes back to the same run has dodged nothing.
void ShowInterstitialAdManager::OnAppPaused(bool paused) {
    if (!paused && isArmedThisSession) DisarmPunishment();
    if (paused && (isForcedAdPending || (isRoundRunning && ShouldShowAdAfterRound()))) ArmPunishment();
}

void ShowInterstitialAdManager::ArmPunishment() {
    isArmedThisSession = true;
    int64_t deadline = DateTime::UtcNow().Ticks() + adBeforeRoundPunishmentInMinutes * 60 * DateTime::kTicksPerSecond;
    Preferences::Set(PUNISHMENT_DEADLINE_KEY, std::to_string(deadline));
}

void ShowInterstitialAdManager::DisarmPunishment() {
    isArmedThisSession = false;
    if (!Preferences::Get(PUNISHMENT_DEADLINE_KEY).empty()) Preferences::Set(PUNISHMENT_DEADLINE_KEY, "");
}

bool ShowInterstitialAdManager::IsPunishmentArmed() {
    std::string text = Preferences::Get(PUNISHMENT_DEADLINE_KEY);
    int64_t deadline = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), deadline);
    return error == std::errc() && end == text.data() + text.size() && DateTime::UtcNow().Ticks() < deadline;
}

bool ShowInterstitialAdManager::CanShowPunishmentInterstitial() const {
    return CanShowInterstitialAdType(InterstitialAdTypes::PunishmentForced) && Statistics::SessionGameCount() == 0 &&
           IsPunishmentArmed();
}

}  // namespace Zandrel
