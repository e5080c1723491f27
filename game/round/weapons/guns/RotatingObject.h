#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Turns round and round.
class RotatingObject : public Component {
protected:
    void OnStarted() override;

private:
    float secondsPerRotation = 1;
    Ease ease = Ease::Linear;
    EDITOR_FIELDS(RotatingObject, Component, secondsPerRotation, ease)
};

}  // namespace Zandrel
