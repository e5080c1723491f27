#include "game/foundation/widgets/Hints.h"

namespace Zandrel {

COMPONENT(Stopwatch);
COMPONENT(TapTutorial);

Ref<TapTutorial> TapTutorial::SetMode(Mode mode) {
    if (mode == Mode::Tap) animator->SetBool("tap", true);
    if (mode == Mode::Hold) animator->SetBool("hold", true);
    return this;
}

}  // namespace Zandrel
