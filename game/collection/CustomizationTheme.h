#pragma once

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"

namespace Zandrel {

/// Box skins and a scenery that belong together.
class CustomizationTheme : public Asset {
public:
    const std::vector<Ref<BoxCustomization>>& BoxCustomizations() const { return boxCustomizations; }
    Ref<BackgroundCustomization> GetBackgroundCustomization() const { return backgroundCustomization; }
    /// Puts on all of it that the player owns.
    void EquipUnlockedCustomizations();
    bool AreUnlockedCustomizationsSelected() const;

private:
    std::vector<Ref<BoxCustomization>> boxCustomizations;
    Ref<BackgroundCustomization> backgroundCustomization;
    EDITOR_FIELDS(CustomizationTheme, Asset, boxCustomizations, backgroundCustomization)
};

}  // namespace Zandrel
