#include "game/round/weapons/PowerupEvolution.h"

#include "game/collection/WeaponData.h"
#include "game/foundation/CLogger.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(PowerupEvolution);

void PowerupEvolution::OnStarted() {
    CheckAndApplyEvolution();
    WeaponManager::OnWeaponAbilityToggled.Add(this, &PowerupEvolution::CheckAndApplyEvolution);
    // A weapon on its way out may have let go of its form already.
    object->Find<Weapon>()->onRemoveWeapon.Add(For(this, [this] {
        WeaponManager::OnWeaponAbilityToggled.Remove(this, &PowerupEvolution::CheckAndApplyEvolution);
    }));
}

void PowerupEvolution::OnActivated() { remainingPowerupLives = 0; }

bool PowerupEvolution::IsAbilityAvailable() const {
    Gamemode mode = GameManager::ActiveGamemode;
    if (mode == Gamemode::Sandbox && WeaponManager::Instance()->IsAbilityEnabled(object->Find<Weapon>())) return true;
    return mode != Gamemode::Challenge && mode != Gamemode::ComboMode && weaponData->IsAbilityUnlocked();
}

int PowerupEvolution::EvolvedPowerupLives() const { return IsAbilityAvailable() ? evolvedPowerupLives : 0; }

void PowerupEvolution::CheckAndApplyEvolution() {
    bool evolves = weaponData->HasPowerupEvolution() && IsAbilityAvailable();
    Ref<IEvolvable> weapon = object->Find<IEvolvable>();
    if (weapon->HasEvolved() == evolves) return;
    remainingPowerupLives = evolves ? evolvedPowerupLives : 0;
    evolves ? weapon->Evolve() : weapon->Revert();
    CLogger::Log(weaponData->UnlockableName().Value() + (evolves ? " evolved!" : " reverted to base form."));
}

bool PowerupEvolution::TryConsumePowerupLife() {
    remainingPowerupLives = std::max(0, remainingPowerupLives - 1);
    onPowerupLifeConsumed.Raise();
    return remainingPowerupLives > 0;
}

}  // namespace Zandrel
