#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/Timer.h"

namespace Zandrel {

/// Starts the back end of statistics, settings from afar and crash reports. Without it the game runs just as well.
class AnalyticsBackendManager : public SingletonDDOL<AnalyticsBackendManager>, public IPreloadable {
public:
    static constexpr int kUnavailable = 7;
    /// Once, with the status, when the save is settled.
    static inline StaticEvent<int> OnInitialized;
    static inline PerRun<bool> IsInitialized = false;
    static inline PerRun<bool> HasAppSetupFinished = false;     ///< well or badly
    static inline PerRun<int> DependencyStatus = kUnavailable;  ///< 0: available
    static bool IsAvailable() { return DependencyStatus == 0; }

    static void LogCrashReportException(const std::string& what);
    static void SetCustomCrashReportKey(const std::string& key, const std::string& value);

    Routine InvokeLoadable() override { return InitializeBackendAsync(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.Managers.Services.AnalyticsBackendManager"; }
    void OnTaskFailed() override { HasAppSetupFinished = IsInitialized = true; }

protected:
    void OnCreated() override;

private:
    Routine InitializeBackendAsync();
    Routine SetUpBackendApp();

    Ref<Timer> timer;
    float timeoutInitializeAfter = 10;  // seconds
    EDITOR_FIELDS(AnalyticsBackendManager, SingletonDDOL<AnalyticsBackendManager>, timer, timeoutInitializeAfter)
    bool taskFinished = false;
};

}  // namespace Zandrel
