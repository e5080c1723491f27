#include "game/foundation/online/ValidatedDateProvider.h"

#include "engine/Json.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/popups/DisplayManager.h"
#include "services/Http.h"
#include "services/Settings.h"

namespace Zandrel {

COMPONENT(ValidatedDateProvider);

/// In scenes that need the date: asks again if there is none.
class ValidatedDateProviderInitializer : public Component {
protected:
    void OnCreated() override {
        Ref<ValidatedDateProvider> provider = ValidatedDateProvider::Instance();
        if (provider && !ValidatedDateProvider::HasDate()) provider->FetchValidDate(false, false, false);
    }
    EDITOR_FIELDS(ValidatedDateProviderInitializer, Component)
};
COMPONENT(ValidatedDateProviderInitializer);

namespace {

constexpr int kFirstTimeout = 5, kTimeout = 10;  // seconds

std::optional<DateTime> ReadDate(const services::Http::Answer& answer) {
    if (!answer.error.empty() || answer.status >= 400) {
        CLogger::LogError("[ValidatedDateProvider]: HTTP request failed: " +
                          (answer.error.empty() ? std::to_string(answer.status) : answer.error));
        return {};
    }
    try {
        const Value json = ParseJson(answer.body, "date");
        const Value* text = json.Find("utc_datetime");
        std::optional<DateTime> date = DateTime::Parse(text ? text->String() : "");
        if (!date) throw JsonError(answer.body);
        CLogger::Log("[ValidatedDateProvider]: Fetched json: " + answer.body + " and parsed to " + date->ToText());
        return date;
    } catch (const JsonError& error) {
        CLogger::LogError(std::string("[ValidatedDateProvider]: Failed to parse date: ") + error.what());
        return {};
    }
}

}  // namespace

void ValidatedDateProvider::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

Routine ValidatedDateProvider::GetValidatedDate() {
    if (!preventInitialFetch && !preventAllFetches) {
        auto timedOut = std::make_shared<bool>(false);
        timer->onTimerExpired.Add(Always([timedOut] { *timedOut = true; }));
        timer->StartTimer(timeoutInitializeAfter);
        runningRefetch = RefetchValidDateRoutine(false, false, false, kFirstTimeout);
        co_await Until([this, timedOut] { return *timedOut || !runningRefetch.IsRunning(); });
        timer->ResetTimer();
    }
    taskFinished = true;
    Initialized = true;
}

void ValidatedDateProvider::FetchValidDate(bool showLoadingPopup, bool showErrorPopup, bool forceFetch) {
    // The player sees nothing of one that the game has begun by itself: his own takes its place.
    bool isAskedByPlayer = showLoadingPopup && !refetchLoadingPopup && !HasDate();
    if (!Initialized || (runningRefetch.IsRunning() && !isAskedByPlayer)) return;
    runningRefetch.Stop();
    runningRefetch = RefetchValidDateRoutine(showLoadingPopup, showErrorPopup, forceFetch, kTimeout);
}

Routine ValidatedDateProvider::RefetchValidDateRoutine(bool showLoadingPopup, bool showErrorPopup, bool forceFetch,
                                                       int timeout) {
    if (!forceFetch && HasDate()) co_return;
    if (showLoadingPopup) {
        refetchLoadingPopup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
        refetchLoadingPopup->UpdateText(loadingText);
    }
    if (preventAllFetches) {
        validatedDate->reset();
    } else if (forceFakeDate) {
        SetDate(DateTime::Parse(fakeDateString));
    } else {
        co_await FetchDateFromServer(timeout, ++lastAttempt);
    }
    if (showLoadingPopup) co_await RealSeconds(1);  // the game may stand still
    bool isAwaited = LoadingPopup::Finish(refetchLoadingPopup);
    onValidated.Raise();
    if (HasDate()) {
        if (!runningUpdater.IsRunning()) runningUpdater = ValidatedDateUpdater();
    } else {
        if (forceFetch) runningUpdater.Stop();
        if (isAwaited && showErrorPopup) DisplayManager::Instance()->ShowConnectionErrorPopup();
    }
}

Routine ValidatedDateProvider::FetchDateFromServer(int timeout, int attempt) {
    auto answered = std::make_shared<bool>(false);
    services::Http::Get(services::Settings::Get().dateAddress, timeout,
                        For(this, [this, attempt, answered](const services::Http::Answer& answer) {
                            *answered = true;
                            if (attempt == lastAttempt) SetDate(ReadDate(answer));
                        }));
    co_await Until([answered] { return *answered; });
}

void ValidatedDateProvider::SetDate(std::optional<DateTime> date) {
    validatedDate = date;
    if (date) fallbackDate = date;
}

Routine ValidatedDateProvider::ValidatedDateUpdater() {
    for (;;) {
        co_await RealSeconds(1);
        if (!HasDate()) co_return;
        validatedDate = (*validatedDate)->AddSeconds(1);
        fallbackDate = (*fallbackDate)->AddSeconds(1);
    }
}

void ValidatedDateProvider::OnAppPaused(bool pause) {
    if (!Initialized) return;
    if (!pause) return FetchValidDate(false, false, true);
    if (!runningRefetch.IsRunning()) return;
    runningRefetch.Stop();
    lastAttempt++;  // what still comes is too late
    if (!refetchLoadingPopup) return;
    refetchLoadingPopup->ForceNoCloseSound();
    refetchLoadingPopup->Close();
}

}  // namespace Zandrel
