#include "game/Zandrel.h"

namespace Zandrel {

/// Turns round and round.
class RotatingObject : public Component {
protected:
    void OnStarted() override { TurnBy(object, 360, secondsPerRotation).With(ease).Loop().OwnedBy(this); }

private:
    float secondsPerRotation = 1;
    Ease ease = Ease::Linear;
    EDITOR_FIELDS(RotatingObject, Component, secondsPerRotation, ease)
};
COMPONENT(RotatingObject);

}  // namespace Zandrel
