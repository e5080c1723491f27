#include "game/round/weapons/TrajectoryDotManager.h"

#include "game/foundation/CLogger.h"
#include "game/round/weapons/Trajectory.h"

namespace Zandrel {

COMPONENT(TrajectoryDotManager);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
constexpr float kPruneDelay = 15, kPruneCheckInterval = 1;
}  // namespace

Ref<TrajectoryDot> TrajectoryDotManager::GetDot(Ref<TrajectoryDot> dotTemplate) {
    return dotTemplate ? GetOrCreatePool(dotTemplate).Get() : Ref<TrajectoryDot>();
}

void TrajectoryDotManager::ReleaseDot(Ref<TrajectoryDot> dot) {
    if (dotPool) dotPool->Release(dot);
}

InstancePool<TrajectoryDot>& TrajectoryDotManager::GetOrCreatePool(Ref<TrajectoryDot> dotTemplate) {
    if (dotPool) {
        if (dotTemplate != pooledDotTemplate && !std::exchange(hasLoggedTemplateMismatch, true)) {
            CLogger::LogWarning("Several trajectory dot templates were received; the first one is used for all.");
        }
        return *dotPool;
    }
    pooledDotTemplate = dotTemplate;
    dotPool = std::make_shared<InstancePool<TrajectoryDot>>(
        [this] {
            Ref<TrajectoryDot> dot = Instantiate(pooledDotTemplate, Ref<Object>(object));
            dot->object->SetActive(false);
            return dot;
        },
        nullptr,
        [this](Ref<TrajectoryDot> dot) {
            dot->ResetDot();
            dot->object->SetActive(false);
            dot->object->SetParent(object);
        },
        [](Ref<TrajectoryDot> dot) {
            if (dot) Destroy(dot->object);
        },
        kCapacity, kMaxIdle, kPruneDelay);
    dotPool->StartPruning(this, kPruneCheckInterval);
    return *dotPool;
}

}  // namespace Zandrel
