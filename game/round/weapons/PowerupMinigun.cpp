#include "game/round/weapons/PowerupMinigun.h"

namespace Zandrel {

COMPONENT(PowerupMinigun);

}  // namespace Zandrel
