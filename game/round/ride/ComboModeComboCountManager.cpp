#include "game/round/ComboCountManager.h"
#include "game/round/hud/ComboDisplay.h"
#include "game/round/hud/IngameCurrencyDisplay.h"
#include "game/round/ride/ComboModeIngameManager.h"

namespace Zandrel {

/// In a combo ride the stretches are the stages, and a lost combo falls back to the start of its stretch.
class ComboModeComboCountManager : public ComboCountManager {
protected:
    void OnCreated() override {
        ComboCountManager::OnCreated();
        ComboModeIngameManager::onCheckpointReached.Add(this, &ComboModeComboCountManager::OnCheckpointReached);
    }
    void OnGameStart() override {
        ComboCountManager::OnGameStart();
        RebuildStages();
    }
    int ComboResetValue() const override { return ComboModeIngameManager::Instance()->GetComboResetValue(); }

private:
    void OnCheckpointReached(const Checkpoint&) {
        if (ComboModeIngameManager::Instance()->ComboOffset() != lastOffset) RebuildStages();
    }
    /// Once the stretches come again, all look like the last one.
    void RebuildStages() {
        lastOffset = ComboModeIngameManager::Instance()->ComboOffset();
        const std::vector<Checkpoint>& checkpoints = ComboModeManager::Instance()->Checkpoints();
        stages.clear();
        currentStage = nullptr;
        for (const Checkpoint& each : checkpoints) {
            const Checkpoint& look = lastOffset > 0 ? checkpoints.back() : each;
            int count = lastOffset + each.startCombo;
            if (count > 0) stages.push_back({count, look.displayColor, look.fontSize, look.sound, combo >= count});
        }
        for (const ComboStage& stage : stages) {
            if (stage.comboClaimed) currentStage = &stage;
        }
        if (currentStage) ApplyStage(*currentStage, 0);
        lastComboPopup = combo;
    }

    EDITOR_FIELDS(ComboModeComboCountManager, ComboCountManager)
    int lastOffset = 0;
};
COMPONENT(ComboModeComboCountManager);

}  // namespace Zandrel
