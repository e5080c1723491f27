#include "engine/Group.h"

namespace engine {

COMPONENT(Group);

void Group::BeginDraw(Painter& painter) { painter.PushTint({1, 1, 1, IsEnabled() ? alpha : 1}); }
void Group::EndDraw(Painter& painter) { painter.PopTint(); }

}  // namespace engine
