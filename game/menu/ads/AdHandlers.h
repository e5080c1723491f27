#pragma once

#include "game/Zandrel.h"
#include "services/Ads.h"

namespace Zandrel {

class UIPopup;

enum class RewardedAdTypes {
    FreeCoins,
    FreePath,
    Respawn,
    DoubleReward,
    Playground,
    DailyReward,
    CustomizationSkin,
    AdWeapon,
    AdSkipLevel,
    DoubleCurrency,
    SpecialXPActivate,
    LevelTicketOffer,
    MultiplierLevelMission,
    LimitedEventMission,
    LuckyWheelSpin,
    AdBox,
    AdBackground,
    SandboxWeaponSlot,
    SandboxLoadoutSlot
};
ENUM_NAMES(RewardedAdTypes, FreeCoins, FreePath, Respawn, DoubleReward, Playground, DailyReward, CustomizationSkin,
           AdWeapon, AdSkipLevel, DoubleCurrency, SpecialXPActivate, LevelTicketOffer, MultiplierLevelMission,
           LimitedEventMission, LuckyWheelSpin, AdBox, AdBackground, SandboxWeaponSlot, SandboxLoadoutSlot)
enum class InterstitialAdTypes { Forced, DoubleCurrencyForced, PunishmentForced };
ENUM_NAMES(InterstitialAdTypes, Forced, DoubleCurrencyForced, PunishmentForced)

/// Keeps one advertisement of a kind loaded. It is good for 55 minutes.
class AdHandler : public Component {
public:
    bool IsAdLoaded() const;
    bool IsLoadingAd() const { return isLoadingAd; }
    void LoadIfPossible();

protected:
    struct Texts {
        std::string_view source;  ///< in the diagnostics
        std::string_view event;   ///< in statistics
        std::string_view log;     ///< in the log, where its old spelling is searched for
    };
    void OnCreated() override;
    virtual void Initialize();
    virtual services::Ads::Kind Kind() const = 0;
    virtual Texts Names() const = 0;
    virtual bool MayLoad() const;
    virtual void OnLoadFinished() {}
    virtual void LoadFirst() { LoadAutomatically(); }
    void LoadAutomatically();
    bool IsInitialized() const { return isInitialized; }
    void OnLoaded();
    /// Without an error none was asked for.
    void OnLoadFailed(const services::Ads::Error& error);
    void Report(const std::string& event, const std::string& what, const services::Ads::Error& error);
    void Record(const std::string& message);
    /// Behind a popup that says so, at most so many seconds for the start and the loading together.
    Routine WaitUntilLoaded(float seconds, Callback<bool> ready);

    LocalizedString loadingAdStringL;
    bool preventAllAdLoads = false, onlyManualAdLoads = false, expireAdsAfterOneMinute = false;
    EDITOR_FIELDS(AdHandler, Component, loadingAdStringL, preventAllAdLoads, onlyManualAdLoads, expireAdsAfterOneMinute)

    bool isInitialized = false, isLoadingAd = false;
    double loadedAt = 0;
};

/// Shows an advertisement and pays for it.
class RewardedAdHandler : public AdHandler {
public:
    Event<> onAdClosed;  ///< it is gone, with a reward or without
    Event<> onRewardedAdWatched;
    bool IsAdShowing() const { return showingAd != nullptr; }
    /// Pays at most once. If none can be shown, the player is told why.
    /// The reward may come late, whatever has become of the screen that asked: it goes to whoever owns the goods, and
    /// shows itself only if that screen is still there. So it captures values and references, never `this`.
    using Reward = std::function<void()>;
    void TryShowAd(RewardedAdTypes type, const Reward& reward);

protected:
    services::Ads::Kind Kind() const override { return services::Ads::Kind::Rewarded; }
    Texts Names() const override { return {"Rewarded", "rewarded", "rewarded"}; }

private:
    /// One that was shown, as long as its reward may still come.
    struct ShownAd {
        RewardedAdTypes type{};
        Reward reward;
        bool isEarned = false, isPaid = false, isOver = false;
    };
    using Shown = std::shared_ptr<ShownAd>;
    void ShowRewardedAd(RewardedAdTypes type, const Reward& reward);
    void OnRewardEarned(const Shown& ad);
    void OnAdEnded(const Shown& ad, const services::Ads::Error& error);
    void GrantReward(const Shown& ad);
    Routine CloseAfterLateReward(Shown ad);
    void ShowAdErrorPopup(RewardedAdTypes type, const Reward& reward);

    bool forceAdLoadErrorPopup = false;
    float maxSecondsToWait = 8, waitForRewardAfterCloseSeconds = 0.5f;
    Ref<UIPopup> adErrorPopup;
    EDITOR_FIELDS(RewardedAdHandler, AdHandler, forceAdLoadErrorPopup, maxSecondsToWait, waitForRewardAfterCloseSeconds,
                  adErrorPopup)
    Shown showingAd;
    double showingAdShownAt = 0;
};

/// Advertisements between rounds. Nobody is ever made to wait for one, except before a round with a doubled currency.
class InterstitialAdHandler : public AdHandler {
public:
    Event<> OnAdWatched, OnAdFailed;  ///< one of the two answers every request
    bool IsAdShowing() const { return isAdShowing; }
    /// The first request of this run has an outcome, or none will be made.
    bool FirstLoadRequestFinished() const { return firstLoadRequestFinished; }
    /// Who asks while one is about to open is answered with that one.
    void TryShowAd(InterstitialAdTypes type);
    void ForceLoadInterstitialForDoubleCurrency(float maxSecondsToWait, Callback<> success, Callback<> failed);

protected:
    void Initialize() override;
    services::Ads::Kind Kind() const override { return services::Ads::Kind::Interstitial; }
    Texts Names() const override { return {"Interstitial", "interstitial", "interstital"}; }
    bool MayLoad() const override;
    void OnLoadFinished() override { firstLoadRequestFinished = true; }
    void LoadFirst() override;

private:
    void AdFinished(bool isWatched);
    void LogWatched();

    bool preventFirstAdLoad = false;
    EDITOR_FIELDS(InterstitialAdHandler, AdHandler, preventFirstAdLoad)
    InterstitialAdTypes lastShownAdType{};
    bool isAdShowing = false, firstLoadRequestFinished = false;
};

}  // namespace Zandrel
