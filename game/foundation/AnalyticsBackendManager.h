#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class Timer;

/// Starts the back end of statistics, settings from afar and crash reports. Without it the game runs just as well.
class AnalyticsBackendManager : public SingletonDDOL<AnalyticsBackendManager>, public IPreloadable {
public:
    static constexpr int kUnavailable = 7;
    /// Once, with the status, when the save is settled.
    static inline StaticEvent<int> OnInitialized;
    static inline PerRun<bool> IsInitialized = false;
    static inline PerRun<bool> HasAppSetupFinished = false;  ///< well or badly
    static inline PerRun<int> DependencyStatus = kUnavailable;  ///< 0: available
    static bool IsAvailable() { return DependencyStatus == 0; }

    static void SetCustomCrashReportKey(const std::string& key, const std::string& value);
    static void LogCrashReportException(const std::string& what);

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

/// A few values that can be changed without a new build. Every reader brings its own for the case that there is none.
class RemoteConfigManager : public Component, public IPreloadable {
public:
    static inline StaticEvent<> onInitialized;
    static inline PerRun<bool> IsInitialized = false;
    static inline PerRun<bool> IsSettled = false;  ///< initialised, or known to stay without values
    static bool GetRemoteConfigBool(const std::string& key, bool fallback);
    static int64_t GetRemoteConfigLong(const std::string& key, int64_t fallback);
    static double GetRemoteConfigDouble(const std::string& key, double fallback);
    /// The same for counts: never negative.
    static int GetCount(const std::string& key, int fallback);

    Routine InvokeLoadable() override { return InitializeRemoteConfigAsync(); }
    bool HasTaskFinished() const override { return IsSettled; }
    std::string PreloadableName() const override { return "Zandrel.Managers.Services.RemoteConfigManager"; }
    void OnTaskFailed() override { IsSettled = true; }

protected:
    void OnCreated() override;

private:
    Routine InitializeRemoteConfigAsync();
    Routine UpdateWeaponAdAmounts();
    EDITOR_FIELDS(RemoteConfigManager, Component)
};

/// Takes part in push messages as soon as the player allows notifications.
class PushMessagingManager : public Component {
protected:
    void OnCreated() override;

private:
    void Initialize(int status);
    void OnNotificationPermissionChange(bool) { Initialize(AnalyticsBackendManager::DependencyStatus); }
    EDITOR_FIELDS(PushMessagingManager, Component)
    bool isInitialized = false;
};

}  // namespace Zandrel
