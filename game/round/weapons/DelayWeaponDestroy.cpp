#include "game/round/weapons/DelayWeaponDestroy.h"

namespace Zandrel {

COMPONENT(DelayWeaponDestroy);

}  // namespace Zandrel
