#include "game/collection/balances/PlayerLevelManager.h"

namespace Zandrel {

COMPONENT(PlayerLevelManager);

}  // namespace Zandrel
