#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"
#include "game/menu/ads/AdHandlers.h"
#include "game/menu/ads/ShowInterstitialAdManager.h"

namespace Zandrel {

enum class AdLibraryInitializationState { Uninitialized, Initializing, Timeout, Success, Failed };
ENUM_NAMES(AdLibraryInitializationState, Uninitialized, Initializing, Timeout, Success, Failed)

/// Starts what shows advertisements, once the player has had his say. It gets a few seconds to answer; a later answer
/// counts, too.
class AdLibraryInitializer : public Component {
public:
    using StateType = AdLibraryInitializationState;
    Event<> OnInitSuccess;
    StateType State = StateType::Uninitialized;
    /// Ends when the attempt has an outcome.
    Routine InitializeAdLibrary();
    /// Tells it whether the player has opted out of the use of his data.
    void ApplyUsPrivacyChoice();

private:
    void Fail(const std::string& reason);

    float timeoutSDKInitialization = 6;
    EDITOR_FIELDS(AdLibraryInitializer, Component, timeoutSDKInitialization)
};

/// Starts the advertisements, before the first screen if that goes quickly, else whenever somebody needs one.
class AdManager : public SingletonDDOL<AdManager>, public IPreloadable {
public:
    Event<> OnInitSuccess;                   ///< once: from now on advertisements may be loaded
    bool IsInitializedSuccessfully() const;  ///< and the player allows them
    bool IsInitializing() const { return initializing; }
    AdLibraryInitializationState LastAttempt() const { return Library()->State; }
    const LocalizedString& InitAdManagerStringL() const { return initAdManagerStringL; }

    void TryInitialize(bool showConsentFormIfRequired = false);
    void TryInitializeOnMenuEntry();
    /// For who has to wait for the outcome, at most so many seconds.
    Routine TryInitializeRoutine(bool allowConsentForm, float maxWaitSeconds);
    void TryInitializeWithLoadingPopup(bool allowConsentForm, Callback<bool> onFinished) {
        InitializeBehindPopup(allowConsentForm, onFinished);
    }
    /// The player may have changed his mind about his data.
    void OnPrivacyOptionsClosed();

    Ref<RewardedAdHandler> RewardedAds() const { return object->Find<RewardedAdHandler>(); }
    Ref<InterstitialAdHandler> InterstitialAds() const { return object->Find<InterstitialAdHandler>(); }
    Ref<ShowInterstitialAdManager> InterstitialRules() const { return object->Find<ShowInterstitialAdManager>(); }
    void LogCustomAdWatched(const std::string& adType);

    Routine InvokeLoadable() override;
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { initializing = false; }
    std::string PreloadableName() const override { return "Zandrel.AdManager"; }

protected:
    void OnCreated() override;

private:
    Ref<AdLibraryInitializer> Library() const { return object->Find<AdLibraryInitializer>(); }
    Routine InitializeAdManager(bool showConsentFormIfRequired);
    Routine InitializeBehindPopup(bool allowConsentForm, Callback<bool> onFinished);
    void OnLibraryStarted();
    void OnInitializationSuccessful();

    float timeoutFirstInterstialLoadAfter = 8;
    LocalizedString initAdManagerStringL;
    bool skipInitOnAppStart = false, skipInitOnAppStartAndMenuRetry = false;
    EDITOR_FIELDS(AdManager, SingletonDDOL<AdManager>, timeoutFirstInterstialLoadAfter, initAdManagerStringL,
                  skipInitOnAppStart, skipInitOnAppStartAndMenuRetry)
    bool initialized = false, initializing = false, taskFinished = false, hasTriedToInitializeBefore = false;
};

/// Tries once more whenever the menu is entered.
class AdManagerInitializer : public Component {
protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(AdManagerInitializer, Component)
};

}  // namespace Zandrel
