#pragma once

#include "game/round/weapons/WeaponLoadManager.h"

namespace Zandrel {

/// One load of one look, from its first attempt to its release.
struct WeaponLoadManager::WeaponLoad {
    struct Request {
        Succeeded OnSuccess;
        Failed OnFailed;
    };
    Ref<WeaponCustomization> Weapon;
    LoadReason Reason{};  ///< of the request that began it
    LoadState State = LoadState::Loading;
    std::shared_ptr<const Pack> Handle;
    std::vector<Request> PendingRequests;
    std::string FailureReport;
    int Attempt = 0;
    double AttemptStartTime = 0;

    int LiveInstances = 0;  ///< weapons made from it
    /// Held by each who waits for one.
    std::shared_ptr<const int> Waiting = std::make_shared<int>();
    int PendingUsers() const { return static_cast<int>(Waiting.use_count()) - 1; }
    bool ReleaseWhenUnused = false;  ///< else it is held until it is unloaded
    bool IsUnclaimedPreload = false;
};

}  // namespace Zandrel
