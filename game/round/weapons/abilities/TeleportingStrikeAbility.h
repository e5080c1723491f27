#pragma once

#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

/// The weapon vanishes, and something of it jumps from box to box instead.
class TeleportingStrikeAbility : public ProtectedAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(TeleportingStrikeAbility, ProtectedAbility)

    Ref<Object> spawnedStrike;
};

}  // namespace Zandrel
