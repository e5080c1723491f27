#include "game/weapons/PowerupMinigun.h"

namespace Zandrel {

COMPONENT(PowerupMinigun);

}  // namespace Zandrel
