#include "game/weapons/DelayWeaponDestroy.h"

namespace Zandrel {

COMPONENT(DelayWeaponDestroy);

}  // namespace Zandrel
