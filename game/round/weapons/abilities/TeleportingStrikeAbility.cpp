#include "game/round/weapons/abilities/TeleportingStrikeAbility.h"

#include "game/round/boxes/Box.h"
#include "game/round/weapons/BulletInterface.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/abilities/AbilityProviders.h"
#include "game/round/weapons/abilities/TeleportingStrike.h"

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
    ShowRounds(false);
    weapon->InputHandler()->ResetAim();
    weapon->InputHandler()->SetEnabled(false);
}

/// Those that are won meanwhile get a picture, too.
void TeleportingStrikeAbility::ShowRounds(bool visible) {
    Ref<Object> display = weapon->BulletInterface();
    if (Ref<BulletInterface> rounds = display ? display->Find<BulletInterface>() : Ref<BulletInterface>())
        rounds->SetVisible(visible);
}

void TeleportingStrikeAbility::OnDeactivate() {
    if (!spawnedStrike) return;
    ProtectedAbility::OnDeactivate();
    Destroy(std::exchange(spawnedStrike, {}));
    ShowRounds(true);
    for (Ref<Visual> each : std::exchange(weaponRenderers, {})) {
        if (each) each->visible = true;
    }
    weapon->InputHandler()->SetEnabled(true);
}

}  // namespace Zandrel
