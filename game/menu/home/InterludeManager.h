#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// A screen before a round: what all of them can do.
class InterludeManager : public Component {
public:
    void ReturnToMenu();
    /// Asks for the true date again.
    void OnReconnectClicked();

private:
    EDITOR_FIELDS(InterludeManager, Component)
    OPERATIONS(ReturnToMenu, OnReconnectClicked)
};

}  // namespace Zandrel
