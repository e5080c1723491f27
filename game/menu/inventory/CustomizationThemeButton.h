#pragma once

#include "game/foundation/widgets/ButtonDisabable.h"

namespace Zandrel {

class CustomizationTheme;

/// Puts on everything of a theme that the player owns, in the playground all of it.
class CustomizationThemeButton : public ButtonDisabable {
public:
    void Initialize(Ref<CustomizationTheme> theme);
    void EquipTheme();

private:
    EDITOR_FIELDS(CustomizationThemeButton, ButtonDisabable)
    Ref<CustomizationTheme> assignedTheme;
};

}  // namespace Zandrel
