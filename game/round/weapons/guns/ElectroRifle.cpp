#include "game/round/weapons/ChainLightningGun.h"

namespace Zandrel {

/// Its bolts only jump while its ability runs.
class ElectroRifle : public ChainLightningGun {
public:
    ElectroRifle() { IsChainLightningActive = false; }

private:
    EDITOR_FIELDS(ElectroRifle, ChainLightningGun)
};
COMPONENT(ElectroRifle);

}  // namespace Zandrel
