#include "morvique/EventListeners.h"

namespace Morvique {

using engine::Class;
COMPONENT(IntListener);
COMPONENT(VoidListener);

}  // namespace Morvique
