#include "game/collection/WeaponLevelable.h"

#include "game/collection/SharedWeaponStatsData.h"
#include "game/collection/WeaponData.h"

namespace Zandrel {

using Type = DataManagerKeys::Type;

ASSET(WeaponLevelable);
ASSET(WeaponAbilityLevelable);

void WeaponLevelable::OnLoaded() {
    for (LevelData<WeaponStats>& level : levels) level.stats.BelongTo(this, shared);
}
void WeaponAbilityLevelable::OnLoaded() {
    for (LevelData<WeaponAbilityStats>& level : levels) level.stats.BelongTo(shared);
}

DataManagerKeys::Key WeaponLevelable::LevelKey() const { return {Type::Int, weaponData->Id() + "_level"}; }

void WeaponLevelable::OnAfterLevelChanged(int, int currentLevel) {
    if (OnSpecificWeaponLevelReached) OnSpecificWeaponLevelReached->Invoke(1);
    if (OnSpecificWeaponMaxLevelReached && currentLevel >= MaxLevel()) OnSpecificWeaponMaxLevelReached->Invoke(1);
}

DataManagerKeys::Key WeaponAbilityLevelable::LevelKey() const {
    return {Type::Int, weaponData->Id() + "_ability_level"};
}

void WeaponAbilityLevelable::OnAfterLevelChanged(int, int currentLevel) {
    if (OnSpecificWeaponAbilityLevelReached) OnSpecificWeaponAbilityLevelReached->Invoke(currentLevel);
}

void WeaponAbilityLevelable::InvokeUnlockedEvent() {
    if (OnSpecificWeaponAbilityLevelReached) OnSpecificWeaponAbilityLevelReached->Invoke(1);
}

}  // namespace Zandrel
