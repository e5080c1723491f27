#include "game/collection/CustomizationTheme.h"

namespace Zandrel {

ASSET(CustomizationTheme);

void CustomizationTheme::EquipUnlockedCustomizations() {
    for (Ref<BoxCustomization> skin : boxCustomizations) {
        if (skin->IsUnlocked()) skin->SaveAsSelected();
    }
    if (backgroundCustomization && backgroundCustomization->IsUnlocked()) backgroundCustomization->SaveAsSelected();
}

bool CustomizationTheme::AreUnlockedCustomizationsSelected() const {
    auto worn = [](const Customization& each) { return !each.IsUnlocked() || each.IsSelected(); };
    return std::all_of(boxCustomizations.begin(), boxCustomizations.end(), [&](auto& skin) { return worn(*skin); }) &&
           (!backgroundCustomization || worn(*backgroundCustomization));
}

}  // namespace Zandrel
