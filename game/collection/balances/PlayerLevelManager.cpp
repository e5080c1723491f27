#include "game/collection/balances/PlayerLevelManager.h"

#include "game/collection/WeaponCustomization.h"

namespace Zandrel {

COMPONENT(PlayerLevelManager);

}  // namespace Zandrel
