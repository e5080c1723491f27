#include "morvique/BaseGameEvent.h"

namespace Morvique {

ASSET(IntEvent);
ASSET(VoidEvent);

}  // namespace Morvique
