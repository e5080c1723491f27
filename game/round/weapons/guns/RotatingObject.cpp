#include "game/round/weapons/guns/RotatingObject.h"

namespace Zandrel {

COMPONENT(RotatingObject);

void RotatingObject::OnStarted() { TurnBy(object, 360, secondsPerRotation).With(ease).Loop().OwnedBy(this); }

}  // namespace Zandrel
