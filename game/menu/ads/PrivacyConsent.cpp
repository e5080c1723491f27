#include "game/menu/ads/PrivacyConsent.h"

#include <fmt/format.h>

#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/menu/ads/AdErrorPopup.h"

namespace Zandrel {

COMPONENT(PrivacyConsent);
COMPONENT(IDFAConsent);
COMPONENT(IDFAPopup);

using services::Consent;

namespace {

constexpr float CONSENT_INFO_UPDATE_TIMEOUT_SECONDS = 10, MAX_SECONDS_TO_WAIT_FOR_BACKEND = 10;

/// What came of one question; empty until it is answered. The answer may come after the end of the wait.
using Result = std::shared_ptr<std::optional<std::string>>;
Consent::Answered Fill(Result result) {
    return Always([result](const std::string& error) { *result = error; });
}

/// To the log, and in other words to the player's report on advertisements.
void Report(const std::string& what, const std::string& forThePlayer, const std::string& error) {
    CLogger::LogError(what + error);
    AdDiagnostics::Log("Consent", forThePlayer + error);
}

}  // namespace

void PrivacyConsent::OnCreated() { Preloader::AddLoadable(this); }

Routine PrivacyConsent::GetPlayerConsent() {
    if (enableDebugMode) Consent::Pretend(debugGeography);
    co_await UntilOr([] { return AnalyticsBackendManager::HasAppSetupFinished.Get(); },
                     MAX_SECONDS_TO_WAIT_FOR_BACKEND);
    if (blockConsentFlowOnAppStart) {
        Consent::Reset();
        CLogger::Log("[PrivacyConsent]: Consent flow on app start blocked (test flag)");
        AdDiagnostics::Log("Consent", "Consent flow on app start blocked (test flag)");
        OnConsentInfoUpdated.Raise();
    } else {
        co_await GatherConsent(*this, true);
    }
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    ConsentFlowOnAppStartFinished = true;
    taskFinished = true;
}

Routine PrivacyConsent::GatherConsent(Component&, bool showConsentFormIfRequired) {
    CLogger::Log("[PrivacyConsent]: Gathering consent");
    Result updated = std::make_shared<std::optional<std::string>>();
    Consent::Update(Fill(updated));
    co_await UntilOr([updated] { return updated->has_value(); }, CONSENT_INFO_UPDATE_TIMEOUT_SECONDS);
    std::string error =
        updated->value_or(fmt::format("timeout, no answer within {}s", CONSENT_INFO_UPDATE_TIMEOUT_SECONDS));
    if (!error.empty()) {
        Report("[PrivacyConsent]: Consent info update failed: ", "Loading the consent info failed: ", error);
    } else if (!showConsentFormIfRequired) {
        if (IsConsentChoiceMissing())
            CLogger::Log(
                "[PrivacyConsent]: Consent is required, but not showing form now (only via the consent link in the "
                "AdErrorPopup)");
    } else {
        Result dismissed = std::make_shared<std::optional<std::string>>();
        // Nobody is asked twice at the start; who asks for advertisements later may think better of his No.
        bool mayReconsider = ConsentFlowOnAppStartFinished && IsConsentChoiceMissing();
        (mayReconsider ? Consent::ShowOptions : Consent::ShowFormIfRequired)(Fill(dismissed));
        co_await Until([dismissed] { return dismissed->has_value(); });
        if (dismissed->value().empty()) {
            CLogger::Log("Consent form dismissed or consent not required");
        } else {
            Report("Privacy consent error: ", "Consent form failed: ", **dismissed);
        }
    }
    OnConsentInfoUpdated.Raise();
}

void PrivacyConsent::ShowPrivacyOptionsForm(Callback<> closed) {
    Consent::ShowOptions(Always([closed](const std::string& error) {
        if (!error.empty())
            Report("[PrivacyConsent]: Privacy options form failed: ", "Privacy options form failed: ", error);
        OnConsentInfoUpdated.Raise();
        closed();
    }));
}

bool PrivacyConsent::CanRequestAds() { return Consent::CanRequestAds(); }
bool PrivacyConsent::IsConsentChoiceMissing() {
    return !CanRequestAds() && Consent::GetStatus() != Consent::Status::Unknown;
}
bool PrivacyConsent::IsPrivacyOptionsRequired() { return Consent::AreOptionsRequired(); }

std::string PrivacyConsent::DescribeState() {
    switch (Consent::GetStatus()) {
        case Consent::Status::NotRequired: return "not required";
        case Consent::Status::Obtained: return CanRequestAds() ? "made, ads allowed" : "made, the player wants no ads";
        case Consent::Status::Required: return "missing, the consent form wasn't answered yet";
        default: return "unknown, the consent info couldn't be loaded yet (internet?)";
    }
}

void IDFAConsent::OnCreated() { Preloader::AddLoadable(this); }

Routine IDFAConsent::WaitForConsent() {
    co_await Until([] { return PrivacyConsent::ConsentFlowOnAppStartFinished.Get(); });
    ConsentFlowOnAppStartFinished = true;
}

}  // namespace Zandrel
