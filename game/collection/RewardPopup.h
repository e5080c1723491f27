#pragma once

#include "game/collection/RewardType.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// A popup that shows something which the player has won.
class RewardPopup : public UIPopup {
public:
    virtual void ShowReward(RewardType type, int amount) = 0;
};

}  // namespace Zandrel
