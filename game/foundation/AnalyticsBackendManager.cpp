#include "game/foundation/AnalyticsBackendManager.h"

#include <fmt/format.h>

#include <set>

#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "services/Backend.h"

namespace Zandrel {

COMPONENT(AnalyticsBackendManager);

using services::Backend;

namespace {

PerRun<std::set<std::string>> reported;

/// Whoever threw it, on whatever thread: each once a run, for some come with every frame.
void ReportException(Log::Kind kind, const std::string& text) {
    if (kind != Log::Kind::Exception) return;
    MainThread::Post([text] {
        if (reported->insert(text).second) AnalyticsBackendManager::LogCrashReportException(text);
    });
}

}  // namespace

void AnalyticsBackendManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    static bool listens = false;
    if (!std::exchange(listens, true)) Log::AddListener(&ReportException);
}

Routine AnalyticsBackendManager::InitializeBackendAsync() {
    co_await SetUpBackendApp();
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    OnInitialized.Raise(DependencyStatus);
    IsInitialized = true;
    taskFinished = true;
}

Routine AnalyticsBackendManager::SetUpBackendApp() {
    auto status = std::make_shared<std::optional<int>>();  // an answer may come after the end of the wait
    auto timedOut = std::make_shared<bool>(false);
    Backend::Check(Always([status](int code) { *status = code; }));
    timer->onTimerExpired.Add(Always([timedOut] { *timedOut = true; }));
    timer->ResetTimer();
    timer->StartTimer(timeoutInitializeAfter);
    co_await Until([status, timedOut] { return status->has_value() || *timedOut; });
    DependencyStatus = status->value_or(kUnavailable);
    if (!IsAvailable()) {
        std::string reason = status->has_value() ? "status " + std::to_string(**status)
                                                 : fmt::format("no answer within {}s", timeoutInitializeAfter);
        CLogger::LogError("Could not resolve the dependencies of the analytics back end: " + reason);
    }
    HasAppSetupFinished = true;
}

void AnalyticsBackendManager::LogCrashReportException(const std::string& what) {
    if (IsAvailable()) Backend::ReportException(what);
}
void AnalyticsBackendManager::SetCustomCrashReportKey(const std::string& key, const std::string& value) {
    if (IsAvailable()) Backend::SetReportKey(key, value);
}

}  // namespace Zandrel
