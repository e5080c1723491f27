#pragma once

#include "game/Zandrel.h"
#include "game/foundation/Timer.h"
#include "game/menu/ads/AdHandlers.h"

namespace Zandrel {

/// Knows whether the round has run long enough for an advertisement after it. Pauses don't count.
class InterstitialMinRoundDurationHandler : public Component {
public:
    bool DidTimerExpire() const { return didTimerExpire; }

protected:
    void OnCreated() override;

private:
    void OnGameStart();
    void Pause() { minRoundTimer->PauseTimer(); }
    void Resume();
    void OnExpired() { didTimerExpire = true; }

    int minRoundDurationForAdInSeconds = 20;
    Ref<Timer> minRoundTimer;
    EDITOR_FIELDS(InterstitialMinRoundDurationHandler, Component, minRoundDurationForAdInSeconds, minRoundTimer)
    bool didTimerExpire = false;
};

/// Decides when an advertisement comes that nobody asked for, and tells who waits for it when that step is over: after
/// a round, before one with a doubled currency, and before the first one of a run if the last run was left to dodge
/// one.
class ShowInterstitialAdManager : public Component {
public:
    static inline StaticEvent<> OnAdState, OnHomeButtonClicked;  ///< by which the screens that end a round ask
    static inline StaticEvent<> OnWatched;
    static inline StaticEvent<> OnWatchedOrFailed;  ///< once for every request, at once when none is due
    static bool CanShowInterstitialAdType(InterstitialAdTypes type);
    bool CanShowPunishmentInterstitial() const;
    void TryShowInterstitialAfterRound();
    void ShowDoubleCurrencyInterstitial();
    void TryShowPunishmentInterstitial();

protected:
    void OnCreated() override;
    void OnAppPaused(bool paused) override;

private:
    bool InitiallyPreventGameEndAd() const;
    bool ShouldShowAdAfterRound() const;
    void Log(const std::string& event) const;
    void ShowInterstitialAd(InterstitialAdTypes type);
    void OnGameStart();
    void OnGameEnd() { hasWatchedAdBeforeTheRound = isRoundRunning = false; }
    void OnAdWatched();
    void StepOver();
    void OnRemoteConfigInitialized();
    void ArmPunishment();
    void DisarmPunishment();
    static bool IsPunishmentArmed();

    int gamesAdInterval = 1, adBeforeRoundPunishmentInMinutes = 10, initiallyPreventAds = 3;
    EDITOR_FIELDS(ShowInterstitialAdManager, Component, gamesAdInterval, adBeforeRoundPunishmentInMinutes,
                  initiallyPreventAds)
    int gamesCounter = 0;  // rounds since the last one
    InterstitialAdTypes current{};
    bool hasWatchedAdBeforeTheRound = false, isRoundRunning = false, isForcedAdPending = false,
         isArmedThisSession = false;
    Ref<UIPopup> punishmentInterstitialAdLoadingPopup;
};

}  // namespace Zandrel
