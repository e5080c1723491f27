#include "game/round/boxes/Box.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/abilities/AbilityProviders.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"
#include "game/round/weapons/abilities/TeleportingStrike.h"

namespace Zandrel {

/// The weapon vanishes, and something of it jumps from box to box instead.
class TeleportingStrikeAbility : public ProtectedAbility {
protected:
    void OnActivate() override {
        Ref<TeleportingStrikeProvider> provider = weapon->object->Find<TeleportingStrikeProvider>();
        if (!provider || !provider->strikeTemplate) return;
        ProtectedAbility::OnActivate();
        const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
        spawnedStrike = Instantiate(provider->strikeTemplate);
        spawnedStrike->Find<TeleportingStrike>()->Begin(boxes.empty() ? Ref<Box>() : boxes.front());
        weapon->object->SetTint(Colour().WithAlpha(0));
        weapon->InputHandler()->ResetAim();
        weapon->InputHandler()->SetEnabled(false);
    }
    void OnDeactivate() override {
        if (!spawnedStrike) return;
        ProtectedAbility::OnDeactivate();
        Destroy(std::exchange(spawnedStrike, {}));
        weapon->object->SetTint({});
        weapon->InputHandler()->SetEnabled(true);
    }

private:
    EDITOR_FIELDS(TeleportingStrikeAbility, ProtectedAbility)

    Ref<Object> spawnedStrike;
};
COMPONENT(TeleportingStrikeAbility);

}  // namespace Zandrel
