#include "game/round/IngameStatsManager.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

COMPONENT(IngameStatsManager);

void IngameStatsManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    GameStartGold = GoldManager::Instance()->Value();
    GameStartTokens = AbilityTokenManager::Instance()->Value();
    GameStartEvolutionTokens = EvolutionTokenManager::Instance()->Value();
    GameStartLevel = PlayerLevelManager::Instance()->CurrentLevel();
    GameStartXP = PlayerLevelManager::Instance()->CollectedXPForNextLevel();
    GameStartSpecialLevel = SpecialLevelManager::Instance()->CurrentLevel();
    GameStartSpecialXP = SpecialLevelManager::Instance()->CollectedXPForNextLevel();
    SpecialXpSpawningActive = SpecialLevelManager::IsSpecialXpSpawningActive(false);

    Box::onBoxDestroyed.Add(this, &IngameStatsManager::OnBoxDestroyed);
    GoldManager::onIngameValueChanged.Add(this, &IngameStatsManager::OnGoldIngameValueChanged);
    PlayerLevelManager::OnXPGained.Add(this, &IngameStatsManager::OnXPGained);
    PlayerLevelManager::OnXPWasted.Add(this, &IngameStatsManager::OnXPGained);
    SpecialLevelManager::OnXPGained.Add(this, &IngameStatsManager::OnSpecialXPGained);
    SpecialLevelManager::OnXPWasted.Add(this, &IngameStatsManager::OnSpecialXPGained);
    WeaponAbilityHandler::OnActionAbilityActivated.Add(this, &IngameStatsManager::OnAbilityActivated);
    if (powerupCollectedEvent) powerupCollectedEvent->RegisterListener(this, &IngameStatsManager::OnPowerupCollected);
}

void IngameStatsManager::OnDisposed() {
    if (powerupCollectedEvent) powerupCollectedEvent->UnregisterListener(this, &IngameStatsManager::OnPowerupCollected);
    Singleton::OnDisposed();
}

void IngameStatsManager::OnBoxDestroyed(BoxDestroyReason reason, BoxType type) {
    if (reason != BoxDestroyReason::ProjectileCollision && reason != BoxDestroyReason::AbilityEffectCollision) return;
    TotalDestroyedBoxes++;
    if (type == BoxType::SpecialXP) TotalDestroyedSpecialXPBoxes++;
    if (type == BoxType::Gold) TotalDestroyedGoldBoxes++;
}

}  // namespace Zandrel
