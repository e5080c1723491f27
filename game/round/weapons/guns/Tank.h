#pragma once

#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

/// Its shot shakes the whole picture while its ability runs.
class Tank : public SkeletonGun {
protected:
    void OnStarted() override;
    void FireShot() override;
    void TriggerShotEffects() override;

private:
    EDITOR_FIELDS(Tank, SkeletonGun)
};

}  // namespace Zandrel
