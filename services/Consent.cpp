#include "services/Consent.h"

#include "engine/MainThread.h"
#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"

namespace services {
namespace {

constexpr const char* kChoice = "consent";
engine::PerRun<bool> isKnown = false;

bool IsAsked() { return Answers::Get("consent-region", "free") == "asked"; }

void ShowForm(Consent::Answered dismissed) {
    std::string answer = Answers::Get("consent-form", "ask");
    if (answer == "never") return;
    auto keep = [dismissed](const std::string& choice) {
        if (choice == "yes" || choice == "no") Preferences::Set(kChoice, choice);
        dismissed(choice == "yes" || choice == "no" ? "" : choice);
    };
    if (answer == "ask") return Dialog::Ask("consent", {}, engine::Always(keep));
    engine::MainThread::Post([keep, answer] { keep(answer); });
}

}  // namespace

void Consent::Update(Answered updated) {
    std::string answer = Answers::Get("consent", "ok");
    if (answer == "never") return;
    engine::MainThread::Post([updated, answer] {
        if (answer == "ok") isKnown = true;
        updated(answer == "ok" ? "" : answer);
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

bool Consent::AreOptionsRequired() { return isKnown && IsAsked(); }
std::string Consent::Stored(const std::string& key) { return Answers::Get(key, Preferences::Get(key)); }

}  // namespace services
