#include "game/round/GameManager.h"
#include "game/round/GravityManager.h"
#include "game/round/ride/ComboModeIngameManager.h"

namespace Zandrel {

/// Each stretch of a combo ride has its gravity. Once they come again, each pulls harder than the one before.
class ComboModeGravityManager : public GravityManagerBase {
protected:
    void OnStarted() override {
        GameManager::onGameStart.Add(this, &ComboModeGravityManager::OnGameStart);
        ComboModeIngameManager::onCheckpointReached.Add(this, &ComboModeGravityManager::OnCheckpointReached);
    }

private:
    void OnGameStart() {
        if (checkpointGravities.empty()) return;
        SetGravity(checkpointGravities.front());
        cycleGravity = checkpointGravities.back();
    }
    void OnCheckpointReached(const Checkpoint&) {
        Ref<ComboModeIngameManager> ride = ComboModeIngameManager::Instance();
        if (ride->ComboOffset() > 0) {
            cycleGravity = std::max(cycleGravity - increaseAfterLastCheckpoint, maxGravity);
            SetGravity(cycleGravity);
        } else if (ride->CurrentCheckpointIndex() < checkpointGravities.size()) {
            SetGravity(checkpointGravities[ride->CurrentCheckpointIndex()]);
        }
    }

    std::vector<float> checkpointGravities;
    float increaseAfterLastCheckpoint = 0.15f, maxGravity = -30;
    EDITOR_FIELDS(ComboModeGravityManager, GravityManagerBase, checkpointGravities, increaseAfterLastCheckpoint,
                  maxGravity)
    float cycleGravity = 0;
};
COMPONENT(ComboModeGravityManager);

}  // namespace Zandrel
