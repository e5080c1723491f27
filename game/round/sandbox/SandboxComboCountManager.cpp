#include "game/round/ComboCountManager.h"
#include "game/round/hud/ComboDisplay.h"
#include "game/round/hud/IngameCurrencyDisplay.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

/// Counts while the playground runs. The multiplier is that of the weapon that came last, and the combo is shown at
/// every full ten, however much a box adds.
class SandboxComboCountManager : public ComboCountManager {
    void OnCreated() override {
        ComboCountManager::OnCreated();
        nextMilestoneCombo = comboPopupInterval;
        WeaponManager::onWeaponCreated.Add(For(this, [this](Ref<Weapon> weapon) {
            SetComboMultiplier(weapon->CurrentLevelWeaponStats().ComboMultiplier());
        }));
    }
    bool IsComboGameplayRunning() const override { return SandboxManager::SandboxModePaused; }
    bool IsPopupDue() override {
        if (combo < nextMilestoneCombo) return false;
        nextMilestoneCombo += comboPopupInterval;
        return true;
    }
    void ResetCombo() override {
        ComboCountManager::ResetCombo();
        nextMilestoneCombo = comboPopupInterval;
    }
    EDITOR_FIELDS(SandboxComboCountManager, ComboCountManager)
    int nextMilestoneCombo = 0;
};
COMPONENT(SandboxComboCountManager);

}  // namespace Zandrel
