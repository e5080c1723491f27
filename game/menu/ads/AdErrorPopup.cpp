#include "game/menu/ads/AdErrorPopup.h"

#include "game/foundation/Assistant.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/menu/ads/UsPrivacyChoice.h"
#include "services/Http.h"

namespace Zandrel {

COMPONENT(AdErrorPopup);

// --- what went wrong

std::string AdDiagnostics::Network() { return services::Http::IsReachable() ? "Wi-Fi / LAN" : "no connection"; }

void AdDiagnostics::Log(const std::string& source, const std::string& message) {
    constexpr size_t kLongest = 200, kMost = 20;
    std::string cut = message.size() > kLongest ? message.substr(0, kLongest) + "..." : message;
    std::lock_guard lock(entriesLock);
    if (!entries.empty() && entries.back().Source == source && entries.back().Message == cut) {
        entries.back().Count++;
        entries.back().LastTime = DateTime::Now();
        entries.back().Network = Network();
        return;
    }
    entries.push_back({source, cut, DateTime::Now(), DateTime::Now(), Network()});
    if (entries.size() > kMost) entries.erase(entries.begin());
}

namespace {
thread_local bool isGuarding = false;
void RememberException(engine::Log::Kind kind, const std::string& text) {
    if (isGuarding && kind == engine::Log::Kind::Exception) AdDiagnostics::Log("Ad callback", text);
}
}  // namespace

void AdDiagnostics::Guard(std::string_view place, const std::function<void()>& step) {
    static bool listens = false;
    if (!std::exchange(listens, true)) engine::Log::AddListener(&RememberException);
    bool before = std::exchange(isGuarding, true);
    engine::Log::Guard(place, step);
    isGuarding = before;
}

std::string AdDiagnostics::GetReport() {
    Ref<AdManager> ads = AdManager::Instance();
    std::string started = !ads                               ? "unknown"
                          : ads->IsInitializedSuccessfully() ? "yes"
                          : ads->IsInitializing()            ? "not yet, an attempt is running"
                                                  : "no, last attempt: " + std::string(NameOf(ads->LastAttempt()));
    std::string report = "--- Ad diagnostics ---\nTime: " + DateTime::Now().ToText() + "\nNetwork: " + Network() +
                         "\nPrivacy choice: " + PrivacyConsent::DescribeState() +
                         "\nUS privacy choice: " + UsPrivacyChoice::Describe() + "\nAds initialized: " + started +
                         "\nProblems this session (oldest first):\n";
    std::lock_guard lock(entriesLock);
    if (entries.empty()) report += "- none\n";
    for (const Entry& each : entries) {
        report += "- [" + each.FirstTime.TimeText() + "] " + each.Source + ": " + each.Message;
        if (each.Count > 1)
            report += " (" + std::to_string(each.Count) + "x, last at " + each.LastTime.TimeText() + ")";
        report += " | network: " + each.Network + "\n";
    }
    return report;
}

std::string AdDiagnostics::GetPlayerHint() {
    if (!services::Http::IsReachable())
        return "Your device has no internet connection right now. Please connect to the internet and try again.";
    std::lock_guard lock(entriesLock);
    for (const Entry& each : entries) {
        std::string message = each.Message;
        std::transform(message.begin(), message.end(), message.begin(),
                       [](unsigned char c) { return std::tolower(c); });
        for (const char* word : {"network", "internet", "timed out", "timeout"}) {
            if (each.Source == "SDK init" || message.find(word) == std::string::npos) continue;
            return "Requests failed because of a connection problem. Please check your internet connection and make "
                   "sure that no VPN or ad blocker is active.";
        }
    }
    return {};
}

// --- the popup

void AdErrorPopup::OnCreated() {
    UIPopup::OnCreated();
    doubleCurrencyInfoText->object->SetActive(false);
    ShowWhatToDo();
    panelImageRT->SetSize({panelImageRT->GetRectangle().size.x, static_cast<float>(panelHeightNormal)});
}

void AdErrorPopup::ShowWhatToDo() {
    bool isMissing = PrivacyConsent::IsConsentChoiceMissing();
    missingConsentText->object->SetActive(isMissing);
    errorResolutionText->object->SetActive(!isMissing);
}

Ref<AdErrorPopup> AdErrorPopup::ShowAdditionalDoubleCurrencyInfoText() {
    doubleCurrencyInfoText->object->SetActive(true);
    panelImageRT->SetSize({panelImageRT->GetRectangle().size.x, static_cast<float>(panelHeightDoubleCurrency)});
    return this;
}

void AdErrorPopup::OnFrame() {
    for (const Ref<Label>& label : {missingConsentText, errorResolutionText}) OnLink(label->PressedLink());
}

void AdErrorPopup::OnLink(const std::string& id) {
    if (id == "consent" && !std::exchange(isConsentLinkFlowRunning, true)) {
        AdManager::Instance()->TryInitializeWithLoadingPopup(
            true, For(this, [this](bool started) { OnStartTried(started); }));
    }
    if (id != "email") return;
    std::string hint = AdDiagnostics::GetPlayerHint();
    std::string body = "Hello, ads won't load for me. Please help me :(\n\n" +
                       (hint.empty() ? "" : "Possible cause: " + hint + "\n\n") + Assistant::GetBugEmailInfo() +
                       "\n\n" + AdDiagnostics::GetReport();
    Assistant::OpenMail("Bug Report - Ad Load Issues", body);
}

void AdErrorPopup::OnStartTried(bool started) {
    isConsentLinkFlowRunning = false;
    if (started) {
        ClosedBecauseAdsInitialized = true;
        Close();
    } else {
        ShowWhatToDo();
    }
    onConsentLinkFlowFinished.Raise(started);
}

}  // namespace Zandrel
