#pragma once

#include <map>
#include <set>

#include "engine/Packs.h"
#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class WeaponCustomization;
class WeaponData;

/// Loads the templates of weapons when they are needed, makes weapons from them, and frees what nobody uses. The
/// player's own weapon is always there.
class WeaponLoadManager : public SingletonDDOL<WeaponLoadManager>, public IPreloadable {
public:
    /// Why a load was begun; failures tell it.
    enum class LoadReason { Preload, SelectionChanged, Spawn, PowerupPreload, External };
    enum class LoadState { Loading, WaitingForRetry, Succeeded, Failed, Released };

    using Failed = std::function<void(const std::string& report)>;
    using Instantiated = std::function<void(Ref<WeaponCustomization>, Ref<Object>)>;

    /// Raised for each failed attempt with the weapon's id, the reason, and whether there will be another.
    static inline StaticEvent<const std::string&, const std::string&, bool> WeaponLoadAttemptFailed;

    /// A weapon that was asked for. After Cancel nobody is called back.
    class SpawnRequest {
    public:
        void Cancel();
        bool IsFinished() const { return state->finished; }

    private:
        friend class WeaponLoadManager;
        struct State {
            bool finished = false;
            std::function<void()> onCancelled;
            std::shared_ptr<const int> waiting;  // its load counts those who hold it
            bool TryFinish();
        };
        std::shared_ptr<State> state = std::make_shared<State>();
    };
    /// At once if the template is there, else later. `keepLoadedOnlyWhileInUse` frees it with its last weapon.
    SpawnRequest CreateWeaponFromAsset(Ref<WeaponCustomization> weapon, Vec2 position, Instantiated instantiated,
                                       Failed failed = {}, bool keepLoadedOnlyWhileInUse = false);
    void LoadWeaponAsset(Ref<WeaponCustomization> weapon, std::function<void()> loaded = {}, Failed failed = {},
                         bool keepLoadedOnlyWhileInUse = false);
    void PreloadNextPowerup();

    /// At once, or with its last weapon.
    void UnloadWeaponAsset(const std::string& itemId);
    void UnloadAllLoadedWeapons();
    std::string PreventUnloadingOnceForId;  ///< spared by the next of those

    Ref<WeaponCustomization> CachedSelectedWeaponCustomization;

    Routine InvokeLoadable() override { return InitializeWeaponLoadManager(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { InitializeWeaponLoadManager(); }  // without a weapon there is no round
    std::string PreloadableName() const override { return "Zandrel.Managers.WeaponLoadManager"; }

protected:
    void OnCreated() override;

private:
    struct WeaponLoad;
    using Load = std::shared_ptr<WeaponLoad>;
    using Succeeded = std::function<void(Load)>;

    Routine InitializeWeaponLoadManager();
    static Ref<WeaponCustomization> GetSelectedWeaponCustomization();
    void OnNewWeaponSelected(Ref<WeaponData> weapon);
    void OnSelectedWeaponLoadFinished(const std::string& itemId);

    void RequestLoad(Ref<WeaponCustomization> weapon, LoadReason reason, Succeeded succeeded = {}, Failed failed = {});
    Load GetOrStartLoad(Ref<WeaponCustomization> weapon, LoadReason reason, bool keepLoadedOnlyWhileInUse);
    void StartAttempt(Load load);
    void OnAttemptCompleted(Load load, int attempt);
    void OnAttemptFailed(Load load);
    static void AddRequest(Load load, Succeeded succeeded, Failed failed);

    void TrackInstance(Load load, Ref<Object> instance);
    void ReleaseIfUnused(Load load);
    void ReleasePreloadsTakenOverBy(Ref<WeaponCustomization> weapon);
    void UnloadOrPostpone(Load load);
    void Release(Load load);
    bool IsSelected(const std::string& itemId) const;

    static std::string DescribeFailureReason(const std::vector<PackError>& errors);
    std::string BuildFailureReport(const WeaponLoad& load) const;
    std::string DescribeLoadedWeapons() const;
    EDITOR_FIELDS(WeaponLoadManager, SingletonDDOL<WeaponLoadManager>)

    std::map<std::string, Load> weaponLoads;  // by item id; failed and released ones have left
    std::set<std::string> weaponsToReleaseAfterSelectionLoaded;
    int selectionChangeCount = 0;
    std::vector<double> recentSelectionChangeTimes;  // the last five, oldest first
    bool taskFinished = false;
};
ENUM_NAMES(WeaponLoadManager::LoadReason, Preload, SelectionChanged, Spawn, PowerupPreload, External)
ENUM_NAMES(WeaponLoadManager::LoadState, Loading, WaitingForRetry, Succeeded, Failed, Released)

/// Tells when a weapon has gone.
class WeaponInstanceTracker final : public Component {
public:
    void Initialize(std::function<void()> onDestroyed) { this->onDestroyed = std::move(onDestroyed); }

protected:
    void OnDisposed() override;

private:
    EDITOR_FIELDS(WeaponInstanceTracker, Component)
    std::function<void()> onDestroyed;
};

}  // namespace Zandrel
