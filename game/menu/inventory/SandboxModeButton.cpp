#include "game/menu/inventory/SandboxModeButton.h"

#include "engine/Scenes.h"
#include "game/foundation/CLogger.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/weapons/WeaponLoadManager.h"

namespace Zandrel {

COMPONENT(SandboxModeButton);

void SandboxModeButton::SandboxModeButtonClicked() {
    if (!_assignedWeaponData) return CLogger::LogError("No weapon data assigned to playground button!");
    // loaded while the screen darkens
    WeaponLoadManager::Instance()->LoadWeaponAsset(_assignedWeaponData->GetDefaultWeaponCustomization(), {}, {}, true);
    SandboxManager::StartSandboxScene(_assignedWeaponData, static_cast<Scenes>(engine::Scenes::ActiveIndex()));
}

}  // namespace Zandrel
