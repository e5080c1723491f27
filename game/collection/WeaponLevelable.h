#pragma once

#include "game/collection/Levelable.h"
#include "game/collection/WeaponStats.h"

namespace Zandrel {

class WeaponData;

/// The upgrade levels of a weapon.
class WeaponLevelable : public LevelableOver<WeaponStats> {
public:
    Ref<WeaponData> GetWeaponData() const { return weaponData; }
    DataManagerKeys::Key LevelKey() const override;

protected:
    void OnLoaded() override;
    void OnAfterLevelChanged(int previousLevel, int currentLevel) override;

private:
    Ref<WeaponData> weaponData;
    Ref<SharedWeaponStatsData> shared;
    Ref<IntEvent> OnSpecificWeaponLevelReached, OnSpecificWeaponMaxLevelReached;
    EDITOR_FIELDS(WeaponLevelable, Levelable, weaponData, shared, levels, OnSpecificWeaponLevelReached,
                  OnSpecificWeaponMaxLevelReached)
};

/// The levels of a weapon's ability.
class WeaponAbilityLevelable : public LevelableOver<WeaponAbilityStats> {
public:
    Ref<WeaponData> GetWeaponData() const { return weaponData; }
    DataManagerKeys::Key LevelKey() const override;
    /// Buying the ability counts as reaching its first level.
    void InvokeUnlockedEvent();

protected:
    void OnLoaded() override;
    void OnAfterLevelChanged(int previousLevel, int currentLevel) override;

private:
    Ref<WeaponData> weaponData;
    Ref<SharedWeaponAbilityStatsData> shared;
    Ref<IntEvent> OnSpecificWeaponAbilityLevelReached;
    EDITOR_FIELDS(WeaponAbilityLevelable, Levelable, weaponData, shared, levels, OnSpecificWeaponAbilityLevelReached)
};

}  // namespace Zandrel
