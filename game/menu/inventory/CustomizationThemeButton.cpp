#include "game/menu/inventory/CustomizationThemeButton.h"

#include "game/collection/CustomizationTheme.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/Playground.h"
#include "game/round/sandbox/SandboxManager.h"

namespace Zandrel {

COMPONENT(CustomizationThemeButton);

void CustomizationThemeButton::Initialize(Ref<CustomizationTheme> theme) {
    assignedTheme = theme;
    GetButton()->onClick.Add(this, &CustomizationThemeButton::EquipTheme);
}

void CustomizationThemeButton::EquipTheme() {
    if (Playground::SandboxModeActive) {
        for (Ref<BoxCustomization> skin : assignedTheme->BoxCustomizations())
            SandboxManager::NotifyBoxCustomizationSelected(skin);
        Ref<BackgroundCustomization> scenery = assignedTheme->GetBackgroundCustomization();
        if (scenery) SandboxManager::NotifyBackgroundCustomizationSelected(scenery);
    } else {
        assignedTheme->EquipUnlockedCustomizations();
    }
    Sounds()->PlayAudioClip(SoundsUI::Sound::Select);
}

}  // namespace Zandrel
