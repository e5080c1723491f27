#include "game/round/weapons/Powerup.h"

#include "game/collection/BoxTypes.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(Powerup);
COMPONENT(PowerupMinigun);

void Powerup::OnCreated() { WeaponManager::onWeaponCreated.Add(this, &Powerup::OnWeaponCreated); }

void Powerup::OnStarted() {
    if (!PowerupManager::Instance()) return;
    PowerupManager::Instance()->PowerupStarted(this, DestroyAllBoxesOnInitialite);
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    if (boxes->GetBoxTimeoutManager()) boxes->GetBoxTimeoutManager()->PreventBoxes(preventBoxes);
    if (preventArmoredBoxes) boxes->WantedArmoredBoxChance.Add(this, 0);
}

void Powerup::OnWeaponCreated(Ref<Weapon> weapon) {
    if (GameManager::IsInComboMode()) weapon->SetComboMode();
}

void Powerup::OnDisposed() {
    Ref<PowerupManager> manager = PowerupManager::Instance();
    if (!manager || manager->ActivePowerup().GetHandle() != GetHandle()) return;
    manager->FireWillEndEffects();
    manager->PowerupEnded();
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    if (!boxes) return;
    if (boxes->GetBoxTimeoutManager()) boxes->GetBoxTimeoutManager()->ResetPreventBoxes();
}

}  // namespace Zandrel
