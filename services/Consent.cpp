#include "services/Consent.h"

#include "engine/MainThread.h"
#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"
#include "services/Settings.h"

namespace services {
namespace {

constexpr const char* kChoice = "consent";
engine::PerRun<bool> isKnown = false;
engine::PerRun<Consent::Geography> pretended = Consent::Geography::Disabled;

bool IsAsked() {
    if (pretended != Consent::Geography::Disabled) return pretended == Consent::Geography::EEA;
    return Answers::Get("consent-region", Settings::Get().consentRegion) == "asked";
}

void ShowForm(Consent::Answered dismissed) {
    auto keep = [dismissed](const std::string& choice) {
        if (choice == "yes" || choice == "no") Preferences::Set(kChoice, choice);
        dismissed(choice == "yes" || choice == "no" ? "" : choice);
    };
    Answers::Tell("consent-form", "ask", [keep](const std::string& answer) {
        answer == "ask" ? Dialog::Ask("consent", {}, engine::Always(keep)) : keep(answer);
    });
}

}  // namespace

void Consent::Pretend(Geography geography) { pretended = geography; }

void Consent::Update(Answered updated) {
    Answers::Tell("consent", "ok", [updated](const std::string& answer) {
        if (answer == "ok") isKnown = true;
        updated(Answers::Error(answer));
    });
}

void Consent::ShowFormIfRequired(Answered dismissed) {
    if (GetStatus() == Status::Required) return ShowForm(dismissed);
    engine::MainThread::Post([dismissed] { dismissed(""); });
}

void Consent::ShowOptions(Answered dismissed) { ShowForm(dismissed); }
void Consent::Reset() { Preferences::Set(kChoice, ""); }

Consent::Status Consent::GetStatus() {
    if (!Preferences::Get(kChoice).empty()) return Status::Obtained;
    if (!isKnown) return Status::Unknown;
    return IsAsked() ? Status::Required : Status::NotRequired;
}

bool Consent::CanRequestAds() { return GetStatus() == Status::NotRequired || Preferences::Get(kChoice) == "yes"; }
bool Consent::AreOptionsRequired() {
    return isKnown && (IsAsked() || pretended == Consent::Geography::RegulatedUSState);
}
std::string Consent::ReadStoredString(const std::string& key) { return Answers::Get(key, Preferences::Get(key)); }

}  // namespace services
