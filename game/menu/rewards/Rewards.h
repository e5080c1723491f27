#pragma once

#include "game/collection/RewardType.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Pays what missions, wheels, treats and stalls bring.
struct Rewards {
    /// Gold and experience grow with the player's best weapon.
    static int Scaled(RewardType type, int amount);

    /// What has been paid, and the level and experience before, from where it counts up.
    struct Paid {
        RewardType type{};
        int amount = 0, level = 0, xp = 0;
    };
    /// Exactly this much, without a word.
    static Paid Pay(RewardType type, int amount);
    /// Offers to double currencies and boosters for an advertisement, where they may be. Empty if it comes late, while
    /// a round runs or the scene changes.
    static Ref<UIPopup> Show(const Paid& paid, bool mayBeDoubled = true);
    static Ref<UIPopup> PayAndShow(RewardType type, int amount) { return Show(Pay(type, amount)); }
    static Ref<Picture> IconOf(RewardType type);
};

}  // namespace Zandrel
