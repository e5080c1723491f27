#pragma once

#include "game/round/weapons/ChainLightningGun.h"

namespace Zandrel {

/// Its bolts only jump while its ability runs.
class ElectroRifle : public ChainLightningGun {
protected:
    void OnStarted() override;
    void StartBackgroundDarken() override;

private:
    EDITOR_FIELDS(ElectroRifle, ChainLightningGun)
};

}  // namespace Zandrel
