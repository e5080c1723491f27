#include "game/round/GameDurationTimer.h"

namespace Zandrel {

COMPONENT(GameDurationTimer);

}  // namespace Zandrel
