#pragma once

#include "game/foundation/InstancePool.h"

namespace Zandrel {

class TrajectoryDot;

/// Lends the dots of which aim lines are made. All weapons share one kind.
class TrajectoryDotManager : public Singleton<TrajectoryDotManager> {
public:
    Ref<TrajectoryDot> GetDot(Ref<TrajectoryDot> dotTemplate);
    void ReleaseDot(Ref<TrajectoryDot> dot);

private:
    InstancePool<TrajectoryDot>& GetOrCreatePool(Ref<TrajectoryDot> dotTemplate);
    EDITOR_FIELDS(TrajectoryDotManager, Singleton<TrajectoryDotManager>)

    std::shared_ptr<InstancePool<TrajectoryDot>> dotPool;
    Ref<TrajectoryDot> pooledDotTemplate;
    bool hasLoggedTemplateMismatch = false;
};

}  // namespace Zandrel
