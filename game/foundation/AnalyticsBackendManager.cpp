#include "game/foundation/AnalyticsBackendManager.h"

#include <fmt/format.h>

#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "services/Backend.h"

namespace Zandrel {

COMPONENT(AnalyticsBackendManager);

using services::Backend;

void AnalyticsBackendManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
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

void AnalyticsBackendManager::SetCustomCrashReportKey(const std::string& key, const std::string& value) {
    if (IsAvailable()) Backend::SetCrashKey(key, value);
}
void AnalyticsBackendManager::LogCrashReportException(const std::string& what) {
    if (IsAvailable()) Backend::ReportException(what);
}

}  // namespace Zandrel
