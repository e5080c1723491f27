#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

/// Switches the ability of the selected place on and off. It shows what the next press will do.
class ToggleWeaponAbilityButton : public Component {
public:
    static inline StaticEvent<>& OnWeaponAbilityToggled = WeaponManager::OnWeaponAbilityToggled;
    void ToggleWeaponAbility();
    void RefreshVisuals();

protected:
    void OnActivated() override { RefreshVisuals(); }

private:
    Ref<Image> buttonImage;
    Ref<Picture> equipSprite, unequipSprite;
    Ref<Label> buttonLabel;
    LocalizedString enableTextL, disableTextL;
    EDITOR_FIELDS(ToggleWeaponAbilityButton, Component, buttonImage, equipSprite, unequipSprite, buttonLabel,
                  enableTextL, disableTextL)
    OPERATIONS(ToggleWeaponAbility)
};

}  // namespace Zandrel
