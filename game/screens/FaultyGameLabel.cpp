#include "game/screens/FaultyGameLabel.h"

namespace Zandrel {

COMPONENT(FaultyGameLabel);

}  // namespace Zandrel
