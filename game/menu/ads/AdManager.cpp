#include "game/menu/ads/AdManager.h"

#include <fmt/format.h>

#include <limits>

#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/menu/ads/UsPrivacyChoice.h"

namespace Zandrel {

COMPONENT(AdLibraryInitializer);
COMPONENT(AdManager);
COMPONENT(AdManagerInitializer);

// --- the library

void AdLibraryInitializer::Fail(const std::string& reason) {
    State = StateType::Failed;
    AdDiagnostics::Log("SDK init", reason);
}

Routine AdLibraryInitializer::InitializeAdLibrary() {
    if (State == StateType::Initializing || State == StateType::Success) co_return;
    State = StateType::Initializing;
    if (!PrivacyConsent::CanRequestAds()) {
        CLogger::Log("[AdLibraryInitializer]: Ads can't be requested yet due to missing consent decision.");
        Fail("Not started, ads not allowed yet. Privacy choice: " + PrivacyConsent::DescribeState());
        co_return;
    }
    ApplyUsPrivacyChoice();
    services::Ads::Start(AdDiagnostics::Answer(this, [this](const std::string& error) {
        if (!error.empty()) return Fail("Failed, " + error);
        State = StateType::Success;
        OnInitSuccess.Raise();
    }));
    co_await UntilOr([this] { return State != StateType::Initializing; }, timeoutSDKInitialization);
    if (State != StateType::Initializing) co_return;
    State = StateType::Timeout;
    AdDiagnostics::Log("SDK init", fmt::format("No answer from the SDK within {}s, still waiting in the background",
                                               timeoutSDKInitialization));
}

void AdLibraryInitializer::ApplyUsPrivacyChoice() {
    std::optional<bool> optedOut = UsPrivacyChoice::TryRead();
    if (!optedOut)
        return CLogger::Log(
            "[AdLibraryInitializer]: No US privacy choice stored (no covered US state, or none stored yet), networks "
            "keep their defaults");
    CLogger::Log(std::string("[AdLibraryInitializer]: US privacy choice: ") +
                 (*optedOut ? "opted out" : "not opted out"));
    services::Ads::SetDataUse(!*optedOut);
}

// --- start

void AdManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Library()->OnInitSuccess.Add(this, &AdManager::OnLibraryStarted);
    Preloader::AddLoadable(this);
}

Routine AdManager::InvokeLoadable() {
    if (!skipInitOnAppStart && !skipInitOnAppStartAndMenuRetry) return InitializeAdManager(false);
    CLogger::Log("[AdManager]: Init on app start skipped (test flag)");
    hasTriedToInitializeBefore = taskFinished = true;
    return {};
}

bool AdManager::IsInitializedSuccessfully() const { return initialized && PrivacyConsent::CanRequestAds(); }

void AdManager::TryInitialize(bool showConsentFormIfRequired) {
    if (!initializing && !IsInitializedSuccessfully()) InitializeAdManager(showConsentFormIfRequired);
}

/// The first attempt leaves the question about the player's data to the start; a later one may ask it again.
Routine AdManager::InitializeAdManager(bool showConsentFormIfRequired) {
    initializing = true;
    co_await Until(
        [] { return PrivacyConsent::ConsentFlowOnAppStartFinished && IDFAConsent::ConsentFlowOnAppStartFinished; });
    if (hasTriedToInitializeBefore && !PrivacyConsent::CanRequestAds())
        co_await PrivacyConsent::GatherConsent(*this, showConsentFormIfRequired);
    hasTriedToInitializeBefore = true;
    co_await Library()->InitializeAdLibrary();
    if (Library()->State == AdLibraryInitializationState::Success) {
        OnInitializationSuccessful();
        // An advertisement that is due before the first round should be there by then.
        if (InterstitialRules()->CanShowPunishmentInterstitial() && engine::Scenes::ActiveIndex() == 0) {
            co_await UntilOr([this] { return InterstitialAds()->FirstLoadRequestFinished(); },
                             timeoutFirstInterstialLoadAfter);
        }
    } else {
        CLogger::LogWarning(fmt::format("InitializationFailed with: {}", NameOf(Library()->State)));
    }
    initializing = false;
    taskFinished = true;
}

/// While an attempt runs, it sees by itself how it went.
void AdManager::OnLibraryStarted() {
    if (!initializing) OnInitializationSuccessful();
}

void AdManager::OnInitializationSuccessful() {
    if (std::exchange(initialized, true)) return;
    OnInitSuccess.Raise();
    CLogger::LogSuccess("InitializationSucceeded");
}

Routine AdManager::TryInitializeRoutine(bool allowConsentForm, float maxWaitSeconds) {
    if (IsInitializedSuccessfully()) co_return;
    double deadline = Clock::RealNow() + maxWaitSeconds;
    auto settled = [this, deadline] { return !initializing || Clock::RealNow() >= deadline; };
    bool wasRunning = initializing;
    co_await Until(settled);
    if (initializing || IsInitializedSuccessfully() || (wasRunning && !allowConsentForm)) co_return;
    TryInitialize(allowConsentForm);
    co_await Until(settled);
}

Routine AdManager::InitializeBehindPopup(bool allowConsentForm, Callback<bool> onFinished) {
    Ref<LoadingPopup> popup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    if (popup) popup->UpdateText(initAdManagerStringL);
    co_await TryInitializeRoutine(allowConsentForm, std::numeric_limits<float>::infinity());
    if (LoadingPopup::Finish(popup)) onFinished(IsInitializedSuccessfully());
}

void AdManager::TryInitializeOnMenuEntry() {
    if (skipInitOnAppStartAndMenuRetry)
        return CLogger::Log("[AdManager]: Silent init retry on entering the menu skipped (test flag)");
    TryInitialize();
}

void AdManager::OnPrivacyOptionsClosed() {
    Library()->ApplyUsPrivacyChoice();
    if (PrivacyConsent::CanRequestAds()) TryInitialize();
}

void AdManager::LogCustomAdWatched(const std::string& adType) {
    constexpr int kFirstDays = 14;
    Analytics::LogCustomEvent("custom_ad_watched", {{"ad_type", adType}});
    int day = AppState::PlayerDay;
    if (day >= 0 && day <= kFirstDays)
        Analytics::LogCustomEvent("impressions_day_" + std::to_string(day), {{"ad_type", adType}});
}

void AdManagerInitializer::OnCreated() {
    Ref<AdManager> ads = AdManager::Instance();
    if (ads && !ads->IsInitializedSuccessfully()) ads->TryInitializeOnMenuEntry();
}

}  // namespace Zandrel
