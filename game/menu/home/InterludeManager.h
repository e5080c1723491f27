#pragma once

#include "engine/Label.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A screen before a round: what all of them can do.
class InterludeManager : public Component {
public:
    void ReturnToMenu();
    /// Asks for the true date again.
    void OnReconnectClicked();

protected:
    /// How long the trusted day still lasts, as the format says it with hours and minutes.
    static void ShowTimeLeftToday(Ref<Label> label, LocalizedString format);

private:
    EDITOR_FIELDS(InterludeManager, Component)
    OPERATIONS(ReturnToMenu, OnReconnectClicked)
};

}  // namespace Zandrel
