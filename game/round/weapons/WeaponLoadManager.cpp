#include "game/round/weapons/WeaponLoadManager.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/weapons/WeaponLoad.h"

namespace Zandrel {

COMPONENT(WeaponLoadManager);
COMPONENT(WeaponInstanceTracker);

namespace {
constexpr int kMaxLoadAttempts = 2;
constexpr float kRetryDelaySeconds = 0.5f;
constexpr size_t kSelectionHistorySize = 5;
constexpr const char* kNoWeapon = "weaponCustomization == null";

/// One who fails doesn't keep the others from hearing.
template <class... A>
void SafeInvoke(const std::function<void(A...)>& told, const std::type_identity_t<A>&... arguments) {
    if (!told) return;
    try {
        told(arguments...);
    } catch (...) {
        Log::CurrentException("when a weapon was loaded");
    }
}
}  // namespace

// --- start

void WeaponLoadManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

Routine WeaponLoadManager::InitializeWeaponLoadManager() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    CachedSelectedWeaponCustomization = GetSelectedWeaponCustomization();
    WeaponData::OnNewSelected.Add(this, &WeaponLoadManager::OnNewWeaponSelected);
    auto tried = std::make_shared<bool>(false);
    RequestLoad(
        CachedSelectedWeaponCustomization, LoadReason::Preload, [tried](Load) { *tried = true; },
        [tried](const std::string&) { *tried = true; });
    // Who doesn't know the tutorial goes straight into a round.
    if (!DataManager::LoadBool(DataManagerKeys::TUTORIAL_COMPLETED)) co_await Until([tried] { return *tried; });
    taskFinished = true;
}

Ref<WeaponCustomization> WeaponLoadManager::GetSelectedWeaponCustomization() {
    std::string id = DataManager::LoadString(DataManagerKeys::SELECTED_WEAPON);
    const std::vector<Ref<WeaponData>>& all = Database::GetAllWeaponData();
    auto found =
        std::find_if(all.begin(), all.end(), [&](auto& each) { return each->Id() == id && each->IsUnlocked(); });
    Ref<WeaponData> weapon = found == all.end() ? Ref<WeaponData>() : *found;
    if (!weapon) {
        CLogger::LogError("No weapon selected, or selected weapon can't be found!");
        weapon = Database::DefaultWeapon();
        if (!weapon) {
            CLogger::LogError("No default weapon found to be loaded as backup...");
            return {};
        }
        CLogger::LogWarning("Loading default weapon as backup");
        DataManager::Save(weapon->Id(), DataManagerKeys::SELECTED_WEAPON);
        weapon->GetDefaultWeaponCustomization()->SaveAsSelected();
    }
    if (!weapon->GetSelectedWeaponCustomization()) weapon->GetDefaultWeaponCustomization()->SaveAsSelected();
    return weapon->GetSelectedWeaponCustomization();
}

// --- another selection

void WeaponLoadManager::OnNewWeaponSelected(Ref<WeaponData> weapon) {
    if (!weapon || weapon->IsPowerup()) return;
    if (!weapon->GetSelectedWeaponCustomization()) weapon->GetDefaultWeaponCustomization()->SaveAsSelected();
    Ref<WeaponCustomization> previous =
        std::exchange(CachedSelectedWeaponCustomization, weapon->GetSelectedWeaponCustomization());
    std::string id = CachedSelectedWeaponCustomization->Id();
    if (!previous || previous->Id() == id) {
        return RequestLoad(CachedSelectedWeaponCustomization, LoadReason::SelectionChanged);
    }
    selectionChangeCount++;
    recentSelectionChangeTimes.push_back(Clock::SinceStart());
    if (recentSelectionChangeTimes.size() > kSelectionHistorySize) {
        recentSelectionChangeTimes.erase(recentSelectionChangeTimes.begin());
    }
    weaponsToReleaseAfterSelectionLoaded.insert(previous->Id());
    RequestLoad(
        CachedSelectedWeaponCustomization, LoadReason::SelectionChanged,
        [this, id](Load) { OnSelectedWeaponLoadFinished(id); },
        [this, id](const std::string&) { OnSelectedWeaponLoadFinished(id); });
}

void WeaponLoadManager::OnSelectedWeaponLoadFinished(const std::string& itemId) {
    if (!IsSelected(itemId)) return;  // a newer one will see to it
    for (const std::string& id : std::exchange(weaponsToReleaseAfterSelectionLoaded, {})) UnloadWeaponAsset(id);
}

bool WeaponLoadManager::IsSelected(const std::string& itemId) const {
    return CachedSelectedWeaponCustomization && CachedSelectedWeaponCustomization->Id() == itemId;
}

// --- loading

void WeaponLoadManager::RequestLoad(Ref<WeaponCustomization> weapon, LoadReason reason, Succeeded succeeded,
                                    Failed failed) {
    if (weapon) return AddRequest(GetOrStartLoad(weapon, reason, false), std::move(succeeded), std::move(failed));
    if (failed) failed(kNoWeapon);
}

WeaponLoadManager::Load WeaponLoadManager::GetOrStartLoad(Ref<WeaponCustomization> weapon, LoadReason reason,
                                                          bool keepLoadedOnlyWhileInUse) {
    Load& load = weaponLoads[weapon->Id()];
    if (load) {
        load->ReleaseWhenUnused = load->ReleaseWhenUnused && keepLoadedOnlyWhileInUse;
        return load;
    }
    load = std::make_shared<WeaponLoad>();
    load->Weapon = weapon;
    load->Reason = reason;
    load->ReleaseWhenUnused = keepLoadedOnlyWhileInUse;
    Load started = load;
    StartAttempt(started);
    return started;
}

void WeaponLoadManager::StartAttempt(Load load) {
    load->State = LoadState::Loading;
    load->AttemptStartTime = Clock::SinceStart();
    int attempt = ++load->Attempt;
    load->Handle.reset();
    load->Handle = Packs::Load(load->Weapon->WeaponObjectAsset(),
                               For(this, [this, asked = std::weak_ptr(load), attempt](const Pack&) {
                                   Load load = asked.lock();  // it holds the pack, which holds this
                                   if (load && load->Handle) OnAttemptCompleted(load, attempt);
                               }));
    // What was there already answered before there was a handle.
    if (load->Handle->GetStatus() == Pack::Status::Succeeded) OnAttemptCompleted(load, attempt);
}

void WeaponLoadManager::OnAttemptCompleted(Load load, int attempt) {
    if (load->State != LoadState::Loading || attempt != load->Attempt) return;
    if (load->Handle->GetStatus() != Pack::Status::Succeeded) return OnAttemptFailed(load);
    load->State = LoadState::Succeeded;
    for (const WeaponLoad::Request& request : std::exchange(load->PendingRequests, {})) {
        SafeInvoke(request.OnSuccess, load);
    }
}

void WeaponLoadManager::OnAttemptFailed(Load load) {
    const std::vector<PackError>& errors = load->Handle->Errors();
    const std::string& id = load->Weapon->Id();
    bool willRetry = load->Attempt < kMaxLoadAttempts;
    WeaponLoadAttemptFailed.Raise(id, DescribeFailureReason(errors), willRetry);
    if (willRetry) {
        CLogger::LogWarning("Weapon '" + id + "' failed to load (attempt " + std::to_string(load->Attempt) + "/" +
                            std::to_string(kMaxLoadAttempts) + ", " + std::string(NameOf(load->Reason)) +
                            "), retrying in 0.5s: " + (errors.empty() ? "no result" : errors.back().message));
        load->State = LoadState::WaitingForRetry;
        AfterReal(this, kRetryDelaySeconds, [this, load] {
            if (load->State == LoadState::WaitingForRetry) StartAttempt(load);
        });
        return;
    }
    load->FailureReport = BuildFailureReport(*load);
    CLogger::LogError("Weapon loading failed!\n" + load->FailureReport);
    load->State = LoadState::Failed;
    load->Handle.reset();
    weaponLoads.erase(id);
    for (const WeaponLoad::Request& request : std::exchange(load->PendingRequests, {})) {
        SafeInvoke(request.OnFailed, load->FailureReport);
    }
}

void WeaponLoadManager::AddRequest(Load load, Succeeded succeeded, Failed failed) {
    if (load->State == LoadState::Succeeded) {
        SafeInvoke(succeeded, load);
    } else if (load->State == LoadState::Failed) {
        SafeInvoke(failed, load->FailureReport);
    } else if (load->State != LoadState::Released) {
        load->PendingRequests.push_back({std::move(succeeded), std::move(failed)});
    }
}

void WeaponLoadManager::LoadWeaponAsset(Ref<WeaponCustomization> weapon, std::function<void()> loaded, Failed failed,
                                        bool keepLoadedOnlyWhileInUse) {
    Succeeded succeeded = [loaded](Load) {
        if (loaded) loaded();
    };
    if (!keepLoadedOnlyWhileInUse || !weapon) return RequestLoad(weapon, LoadReason::External, succeeded, failed);
    Load load = GetOrStartLoad(weapon, LoadReason::Preload, true);
    load->IsUnclaimedPreload = load->ReleaseWhenUnused;
    AddRequest(load, succeeded, failed);
}

void WeaponLoadManager::PreloadNextPowerup() {
    Ref<BoxSpawnManager> spawns = BoxSpawnManager::Instance();
    Ref<PowerupBoxManager> powerups = spawns ? spawns->GetPowerupBoxManager() : Ref<PowerupBoxManager>();
    Ref<BoxPowerup> next = powerups ? powerups->GetPowerupBox(false).As<BoxPowerup>() : Ref<BoxPowerup>();
    if (!next) return;
    RequestLoad(next->WeaponToSpawn()->GetSelectedOrDefaultWeaponCustomization(), LoadReason::PowerupPreload);
}

// --- weapons

bool WeaponLoadManager::SpawnRequest::State::TryFinish() {
    onCancelled = {};
    waiting.reset();
    return !std::exchange(finished, true);
}

void WeaponLoadManager::SpawnRequest::Cancel() {
    std::function<void()> cancelled = std::exchange(state->onCancelled, {});
    if (state->TryFinish() && cancelled) cancelled();
}

WeaponLoadManager::SpawnRequest WeaponLoadManager::CreateWeaponFromAsset(Ref<WeaponCustomization> weapon, Vec2 position,
                                                                         Instantiated instantiated, Failed failed,
                                                                         bool keepLoadedOnlyWhileInUse) {
    SpawnRequest request;
    if (!weapon) {
        request.state->TryFinish();
        if (failed) failed(kNoWeapon);
        return request;
    }
    Load load = GetOrStartLoad(weapon, LoadReason::Spawn, keepLoadedOnlyWhileInUse);
    if (keepLoadedOnlyWhileInUse) {
        request.state->waiting = load->Waiting;
        request.state->onCancelled = [this, load] { ReleaseIfUnused(load); };
        ReleasePreloadsTakenOverBy(weapon);
    }
    AddRequest(
        load,
        [=, this, state = request.state](Load) {
            if (!state->TryFinish()) return;
            Ref<Object> instance = Instantiate(load->Handle->Result(), position);
            TrackInstance(load, instance);
            try {
                instantiated(weapon, instance);
            } catch (const std::exception& fault) {  // a weapon that doesn't work is none
                Log::CurrentException("when a weapon was made");
                Destroy(instance);
                if (failed) failed(fault.what());
            }
        },
        [=, state = request.state](const std::string& report) {
            if (!state->TryFinish()) return;
            if (failed) failed(report);
        });
    return request;
}

void WeaponInstanceTracker::OnDisposed() {
    if (std::function<void()> tell = std::exchange(onDestroyed, {})) tell();
}

void WeaponLoadManager::TrackInstance(Load load, Ref<Object> instance) {
    load->LiveInstances++;
    instance->Add<WeaponInstanceTracker>()->Initialize([self = Ref<WeaponLoadManager>(this), load] {
        load->LiveInstances--;
        if (self) self->ReleaseIfUnused(load);
    });
}

// --- freeing

void WeaponLoadManager::Release(Load load) {
    auto found = weaponLoads.find(load->Weapon->Id());
    if (found != weaponLoads.end() && found->second == load) weaponLoads.erase(found);
    load->State = LoadState::Released;
    load->PendingRequests.clear();
    load->Handle.reset();
}

void WeaponLoadManager::ReleaseIfUnused(Load load) {
    if (!load->ReleaseWhenUnused || load->LiveInstances > 0 || load->PendingUsers() > 0) return;
    if (!IsSelected(load->Weapon->Id()) && load->State != LoadState::Released) Release(load);
}

void WeaponLoadManager::ReleasePreloadsTakenOverBy(Ref<WeaponCustomization> weapon) {
    std::map<std::string, Load> all = weaponLoads;
    for (auto& [id, load] : all) {
        if (!load->IsUnclaimedPreload || load->Weapon->GetWeaponData() != weapon->GetWeaponData()) continue;
        load->IsUnclaimedPreload = false;
        ReleaseIfUnused(load);
    }
}

void WeaponLoadManager::UnloadOrPostpone(Load load) {
    if (load->LiveInstances > 0) {
        load->ReleaseWhenUnused = true;
    } else {
        Release(load);
    }
}

void WeaponLoadManager::UnloadWeaponAsset(const std::string& itemId) {
    auto found = weaponLoads.find(itemId);
    if (found != weaponLoads.end() && !IsSelected(itemId)) UnloadOrPostpone(found->second);
}

void WeaponLoadManager::UnloadAllLoadedWeapons() {
    std::map<std::string, Load> all = weaponLoads;
    for (auto& [id, load] : all) {
        if (!IsSelected(id) && id != PreventUnloadingOnceForId) UnloadOrPostpone(load);
    }
    PreventUnloadingOnceForId.clear();
}

}  // namespace Zandrel
