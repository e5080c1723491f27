#include "game/economy/SharedWeaponStatsData.h"

#include "game/economy/DynamicTierManager.h"
#include "game/economy/WeaponData.h"

namespace Zandrel {

ASSET(TierData);
ASSET(SharedWeaponStatsData);
ASSET(SharedWeaponAbilityStatsData);

TierData::Type SharedWeaponStatsData::Mirrored(TierData::Type tier) {
    if (tier != TierData::Type::Dynamic) return tier;
    return DynamicTierManager::Instance()->MirrorWeapon()->Tier()->TierType();
}

}  // namespace Zandrel
