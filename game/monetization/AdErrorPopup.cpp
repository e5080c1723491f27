#include "game/monetization/AdErrorPopup.h"

#include "engine/Input.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/DisplayManager.h"
#include "game/monetization/AdManager.h"
#include "services/Http.h"

namespace Zandrel {

COMPONENT(AdErrorPopup);

// --- what went wrong

void AdDiagnostics::Log(const std::string& source, const std::string& message) {
    constexpr size_t kLongest = 200, kMost = 20;
    std::string cut = message.size() > kLongest ? message.substr(0, kLongest) + "..." : message;
    std::lock_guard lock(entriesLock);
    if (!entries.empty() && entries.back().Source == source && entries.back().Message == cut) {
        entries.back().Count++;
        entries.back().LastTime = DateTime::Now();
        return;
    }
    entries.push_back({source, cut, DateTime::Now(), DateTime::Now()});
    if (entries.size() > kMost) entries.erase(entries.begin());
}

std::string AdDiagnostics::GetReport() {
    Ref<AdManager> ads = AdManager::Instance();
    std::string started = !ads ? "unknown" : ads->IsInitializedSuccessfully() ? "yes" : ads->IsInitializing() ? "not yet, an attempt is running" : "no";
    std::string report = "--- Ad diagnostics ---\nTime: " + DateTime::Now().Format("yyyy-MM-dd HH:mm:ss") +
                         "\nNetwork: " + (services::Http::IsReachable() ? "Wi-Fi / LAN" : "no connection") + "\nAds initialized: " + started +
                         "\nProblems this session (oldest first):\n";
    std::lock_guard lock(entriesLock);
    if (entries.empty()) report += "- none\n";
    for (const Entry& each : entries) {
        report += "- [" + each.FirstTime.Format("HH:mm:ss") + "] " + each.Source + ": " + each.Message;
        if (each.Count > 1) report += " (" + std::to_string(each.Count) + "x, last at " + each.LastTime.Format("HH:mm:ss") + ")";
        report += "\n";
    }
    return report;
}

std::string AdDiagnostics::GetPlayerHint() {
    if (!services::Http::IsReachable()) return "Your device has no internet connection right now. Please connect to the internet and try again.";
    std::lock_guard lock(entriesLock);
    for (const Entry& each : entries) {
        std::string message = each.Message;
        std::transform(message.begin(), message.end(), message.begin(), [](unsigned char c) { return std::tolower(c); });
        for (const char* word : {"network", "internet", "timed out", "timeout"}) {
            if (each.Source == "SDK init" || message.find(word) == std::string::npos) continue;
            return "Requests failed because of a connection problem. Please check your internet connection and make sure that no VPN or ad "
                   "blocker is active.";
        }
    }
    return {};
}

// --- the popup

void AdErrorPopup::OnCreated() {
    UIPopup::OnCreated();
    doubleCurrencyInfoText->object->SetActive(false);
    missingConsentText->object->SetActive(false);
    panelImageRT->SetSize({panelImageRT->Size().x, static_cast<float>(panelHeightNormal)});
}

Ref<AdErrorPopup> AdErrorPopup::ShowAdditionalDoubleCurrencyInfoText() {
    doubleCurrencyInfoText->object->SetActive(true);
    panelImageRT->SetSize({panelImageRT->Size().x, static_cast<float>(panelHeightDoubleCurrency)});
    return this;
}

void AdErrorPopup::OnFrame() {
    std::optional<Vec2> pressed;
    if (Input::MousePressed()) pressed = Input::MousePlace();
    for (const Input::Touch& touch : Input::Touches()) {
        if (touch.began) pressed = touch.place;
    }
    if (!pressed) return;
    for (Ref<Label> label : {missingConsentText, errorResolutionText}) {
        std::string link = label->object->IsActiveInHierarchy() ? label->LinkAt(*pressed) : "";
        if (!link.empty()) return OnLink(link);
    }
}

void AdErrorPopup::OnLink(const std::string& id) {
    if (id == "consent" && !isConsentLinkFlowRunning) TryStart();
    if (id != "email") return;
    std::string hint = AdDiagnostics::GetPlayerHint();
    std::string body = "Hello, ads won't load for me. Please help me :(\n\n" + (hint.empty() ? "" : "Possible cause: " + hint + "\n\n") +
                       Assistant::GetBugEmailInfo() + "\n\n" + AdDiagnostics::GetReport();
    Assistant::OpenMail("Bug Report - Ad Load Issues", body);
}

Routine AdErrorPopup::TryStart() {
    isConsentLinkFlowRunning = true;
    AdManager::Instance()->TryInitialize();
    co_await Until([] { return !AdManager::Instance()->IsInitializing(); });
    isConsentLinkFlowRunning = false;
    bool started = AdManager::Instance()->IsInitializedSuccessfully();
    if (started) {
        ClosedBecauseAdsInitialized = true;
        Close();
    }
    onConsentLinkFlowFinished.Raise(started);
}

}  // namespace Zandrel
