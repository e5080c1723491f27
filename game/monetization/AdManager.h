#pragma once

#include "game/Zandrel.h"
#include "game/foundation/Timer.h"
#include "game/startup/IPreloadable.h"
#include "services/Ads.h"

namespace Zandrel {

class LoadingPopup;
class UIPopup;

enum class RewardedAdTypes {
    FreeCoins, FreePath, Respawn, DoubleReward, Playground, DailyReward, CustomizationSkin, AdWeapon, AdSkipLevel, DoubleCurrency,
    SpecialXPActivate, LevelTicketOffer, MultiplierLevelMission, LimitedEventMission, LuckyWheelSpin, AdBox, AdBackground,
    SandboxWeaponSlot, SandboxLoadoutSlot
};
ENUM_NAMES(RewardedAdTypes, FreeCoins, FreePath, Respawn, DoubleReward, Playground, DailyReward, CustomizationSkin, AdWeapon, AdSkipLevel,
           DoubleCurrency, SpecialXPActivate, LevelTicketOffer, MultiplierLevelMission, LimitedEventMission, LuckyWheelSpin, AdBox,
           AdBackground, SandboxWeaponSlot, SandboxLoadoutSlot)
enum class InterstitialAdTypes { Forced, DoubleCurrencyForced, PunishmentForced };
ENUM_NAMES(InterstitialAdTypes, Forced, DoubleCurrencyForced, PunishmentForced)

/// Starts the advertisements, before the first screen if that goes quickly, else whenever somebody needs one.
class AdManager : public SingletonDDOL<AdManager>, public IPreloadable {
public:
    Event<> OnInitSuccess;  ///< once: from now on advertisements may be loaded
    bool IsInitializedSuccessfully() const { return initialized; }
    bool IsInitializing() const { return initializing; }
    void TryInitialize();
    Ref<class RewardedAdHandler> RewardedAds() const;
    Ref<class InterstitialAdHandler> InterstitialAds() const;
    void LogCustomAdWatched(const std::string& adType);

    void InvokeLoadable() override { TryInitialize(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.AdManager"; }

protected:
    void OnCreated() override;

private:
    Routine InitializeAdManager();

    LocalizedString initAdManagerStringL;
    bool skipInitOnAppStart = false, skipInitOnAppStartAndMenuRetry = false;
    EDITOR_FIELDS(AdManager, SingletonDDOL<AdManager>, initAdManagerStringL, skipInitOnAppStart, skipInitOnAppStartAndMenuRetry)
    bool initialized = false, initializing = false, answered = false, taskFinished = false;
};

/// Keeps one advertisement of a kind loaded. It is good for 55 minutes.
class AdHandler : public Component {
public:
    bool IsAdShowing() const { return showing; }
    bool IsAdLoaded() const;
    bool IsLoadingAd() const { return loading; }
    void LoadIfPossible();

protected:
    void OnStarted() override;
    virtual services::Ads::Kind Kind() const = 0;
    virtual bool MayLoad() const { return true; }
    /// Shows the loaded one; `ended` hears whether it was seen.
    void Show(Callback<> rewarded, Callback<bool> ended);
    /// Behind a popup that says so, at most so many seconds.
    Routine WaitUntilLoaded(float seconds, LocalizedString text, Callback<bool> ready);

private:
    EDITOR_FIELDS(AdHandler, Component)
    bool loading = false, showing = false;
    double loadedAt = 0, shownAt = 0;
};

/// Shows an advertisement and pays for it.
class RewardedAdHandler : public AdHandler {
public:
    Event<> onAdClosed;           ///< it is gone, with a reward or without
    Event<> onRewardedAdWatched;
    /// Pays at most once. If none can be shown, the player is told why.
    void TryShowAd(RewardedAdTypes type, Callback<> reward);

protected:
    services::Ads::Kind Kind() const override { return services::Ads::Kind::Rewarded; }

private:
    void ShowRewardedAd(RewardedAdTypes type, Callback<> reward);
    void ShowError(RewardedAdTypes type, Callback<> reward);

    float maxSecondsToWait = 8, waitForRewardAfterCloseSeconds = 0.5f;
    LocalizedString loadingAdStringL;
    Ref<UIPopup> adErrorPopup;
    EDITOR_FIELDS(RewardedAdHandler, AdHandler, maxSecondsToWait, waitForRewardAfterCloseSeconds, loadingAdStringL, adErrorPopup)
};

/// Advertisements between rounds. Nobody is ever made to wait for one, except before a round with a doubled currency.
class InterstitialAdHandler : public AdHandler {
public:
    Event<> OnAdWatched, OnAdFailed;  ///< one of the two answers every request
    void TryShowAd(InterstitialAdTypes type);
    void ForceLoadInterstitialForDoubleCurrency(float maxSecondsToWait, Callback<> success, Callback<> failed);

protected:
    void OnStarted() override;
    services::Ads::Kind Kind() const override { return services::Ads::Kind::Interstitial; }
    bool MayLoad() const override;

private:
    EDITOR_FIELDS(InterstitialAdHandler, AdHandler)
};

/// Decides after which rounds an advertisement comes, and tells who waits for it when that step is over.
class ShowInterstitialAdManager : public Component {
public:
    static inline StaticEvent<> OnWatched;
    static inline StaticEvent<> OnWatchedOrFailed;  ///< once for every request, at once when none is due
    void TryShowInterstitialAfterRound();
    void ShowDoubleCurrencyInterstitial() { ShowBeforeRound(InterstitialAdTypes::DoubleCurrencyForced); }
    static bool CanShowInterstitialAdType(InterstitialAdTypes type);

protected:
    void OnCreated() override;

private:
    bool ShouldShowAdAfterRound() const;
    void ShowInterstitialAd(InterstitialAdTypes type);
    void ShowBeforeRound(InterstitialAdTypes type);
    void OnGameStart();
    void OnGameEnd() { hasWatchedAdBeforeTheRound = false; }
    void OnAdWatched();
    void OnAdFailed() { OnWatchedOrFailed.Raise(); }

    int gamesAdInterval = 1, initiallyPreventAds = 3;
    EDITOR_FIELDS(ShowInterstitialAdManager, Component, gamesAdInterval, initiallyPreventAds)
    int gamesCounter = 0;
    bool hasWatchedAdBeforeTheRound = false, beforeRound = false;
};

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

}  // namespace Zandrel
