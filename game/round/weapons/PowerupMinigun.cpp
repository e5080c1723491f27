#include "game/round/weapons/PowerupMinigun.h"

#include "game/collection/BoxTypes.h"

namespace Zandrel {

COMPONENT(PowerupMinigun);

}  // namespace Zandrel
