#include "game/round/weapons/ChainLightningGun.h"
#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

/// Its bolts only jump while its ability runs.
class ElectroRifle : public ChainLightningGun {
protected:
    void OnStarted() override {
        IsChainLightningActive = false;
        ChainLightningGun::OnStarted();
    }
    void StartBackgroundDarken() override {
        if (!AbilityHandler() || AbilityHandler()->AbilityActive()) ChainLightningGun::StartBackgroundDarken();
    }

private:
    EDITOR_FIELDS(ElectroRifle, ChainLightningGun)
};
COMPONENT(ElectroRifle);

}  // namespace Zandrel
