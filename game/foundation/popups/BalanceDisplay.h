#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// One of the balances in the row above the popups.
class BalanceDisplay : public Component {
public:
    virtual void EnableShopButton(bool) {}
    virtual void EnableMoreButton(bool) {}
};

}  // namespace Zandrel
