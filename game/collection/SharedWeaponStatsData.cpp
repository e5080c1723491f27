#include "game/collection/SharedWeaponStatsData.h"

#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponData.h"

namespace Zandrel {

ASSET(TierData);
ASSET(SharedWeaponStatsData);
ASSET(SharedWeaponAbilityStatsData);

TierData::Type SharedWeaponStatsData::Mirrored(TierData::Type tier) {
    if (tier != TierData::Type::Dynamic) return tier;
    return DynamicTierManager::Instance()->MirrorWeapon()->Tier()->TierType();
}

}  // namespace Zandrel
