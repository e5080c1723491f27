#include "morvique/EventListeners.h"

namespace Morvique {

COMPONENT(IntListener);
COMPONENT(VoidListener);

}  // namespace Morvique
