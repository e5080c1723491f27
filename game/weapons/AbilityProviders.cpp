#include "game/weapons/AbilityProviders.h"

namespace Zandrel {

COMPONENT(BulletRainProvider);
COMPONENT(SplitShotProvider);
COMPONENT(StampedeProvider);
COMPONENT(TeleportingStrikeProvider);

}  // namespace Zandrel
