#pragma once

#include "game/collection/RewardType.h"
#include "game/menu/MenuPopupQueue.h"

namespace Zandrel {

/// Pays what missions, wheels, treats and stalls bring.
struct Rewards {
    /// Gold and experience grow with the last weapon up to which the player owns the whole path.
    static int Scaled(RewardType type, int amount);

    /// What has been paid, and the level and experience before, from where it counts up.
    struct Paid {
        RewardType type{};
        int amount = 0, level = 0, xp = 0;
    };
    /// Exactly this much, without a word.
    static Paid Pay(RewardType type, int amount);
    /// Shows what was paid: currencies counted up together, things one by one. Gold, experience, sparks and boosters
    /// may be doubled for an advertisement.
    static PopupQueueItem InTurn(const std::vector<Paid>& paid, bool mayBeDoubled);
    /// The same where the player is; empty if it waits at home.
    static Ref<UIPopup> Show(const std::vector<Paid>& paid, bool mayBeDoubled = true) {
        return MenuPopupQueue::ShowHere(InTurn(paid, mayBeDoubled));
    }
    static Ref<UIPopup> PayAndShow(RewardType type, int amount) { return Show({Pay(type, amount)}); }
    static Ref<Picture> IconOf(RewardType type);
};

}  // namespace Zandrel
