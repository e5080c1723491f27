#include "game/round/weapons/abilities/AbilityProviders.h"

namespace Zandrel {

COMPONENT(BulletRainProvider);
COMPONENT(SplitShotProvider);
COMPONENT(StampedeProvider);
COMPONENT(TeleportingStrikeProvider);

}  // namespace Zandrel
