#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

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

}  // namespace Zandrel
