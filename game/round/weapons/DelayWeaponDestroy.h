#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Keeps a weapon until its lasting shot has ended.
class DelayWeaponDestroy : public Component {
public:
    Event<> onShotCompleted;
    bool ShotActive = false;

    void ShotFired() { ShotActive = true; }
    void ShotCompleted() {
        ShotActive = false;
        onShotCompleted.Raise();
    }

private:
    EDITOR_FIELDS(DelayWeaponDestroy, Component)
};

}  // namespace Zandrel
