#include "game/weapons/TeleportingStrikeAbility.h"

#include "game/round/Box.h"
#include "game/weapons/AbilityProviders.h"
#include "game/weapons/TeleportingStrike.h"
#include "game/weapons/Weapon.h"
#include "game/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(TeleportingStrikeAbility);

void TeleportingStrikeAbility::OnActivate() {
    Ref<TeleportingStrikeProvider> provider = weapon->object->Find<TeleportingStrikeProvider>();
    if (!provider || !provider->strikeTemplate) return;
    ProtectedAbility::OnActivate();
    const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
    spawnedStrike = Instantiate(provider->strikeTemplate);
    spawnedStrike->Find<TeleportingStrike>()->Begin(boxes.empty() ? Ref<Box>() : boxes.front());
    for (Ref<Visual> each : weapon->object->FindAllInChildren<Visual>()) {
        if (std::exchange(each->visible, false)) weaponRenderers.push_back(each);
    }
    weapon->InputHandler()->ResetAim();
    weapon->InputHandler()->SetEnabled(false);
}

void TeleportingStrikeAbility::OnDeactivate() {
    ProtectedAbility::OnDeactivate();
    if (spawnedStrike) Destroy(spawnedStrike);
    for (Ref<Visual> each : std::exchange(weaponRenderers, {})) {
        if (each) each->visible = true;
    }
    weapon->InputHandler()->SetEnabled(true);
}

}  // namespace Zandrel
