#include "game/round/weapons/guns/ElectroRifle.h"

#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

COMPONENT(ElectroRifle);

void ElectroRifle::OnStarted() {
    IsChainLightningActive = false;
    ChainLightningGun::OnStarted();
}

void ElectroRifle::StartBackgroundDarken() {
    if (!AbilityHandler() || AbilityHandler()->AbilityActive()) ChainLightningGun::StartBackgroundDarken();
}

}  // namespace Zandrel
