#pragma once

#include "game/collection/RewardType.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Pays what missions, wheels, treats and stalls bring.
struct Rewards {
    /// Gold and experience grow with the player's best weapon.
    static int Scaled(RewardType type, int amount);
    /// Pays exactly this much and shows it. Currencies and boosters may be doubled for an advertisement.
    static Ref<UIPopup> PayAndShow(RewardType type, int amount);
    static Ref<Picture> IconOf(RewardType type);
};

}  // namespace Zandrel
