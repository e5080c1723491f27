#include "game/economy/PlayerLevelManager.h"

#include "game/economy/WeaponCustomization.h"

namespace Zandrel {

COMPONENT(PlayerLevelManager);

}  // namespace Zandrel
