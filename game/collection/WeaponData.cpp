#include "game/collection/WeaponData.h"

#include "game/collection/LimitedEventData.h"
#include "game/collection/SpawnPowerupAfterPurchaseManager.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponLevelable.h"

namespace Zandrel {

using Type = DataManagerKeys::Type;

ASSET(WeaponData);

const std::vector<Ref<WeaponCustomization>>& WeaponData::WeaponCustomizations() const {
    return weaponCustomizable->WeaponCustomizations();
}
Ref<Customizable> WeaponData::GetCustomizable() const { return weaponCustomizable; }
Ref<Levelable> WeaponData::GetLevelable() const { return weaponLevelable; }
Ref<Levelable> WeaponData::GetAbilityLevelable() const { return weaponAbilityLevelable; }
Ref<WeaponCustomization> WeaponData::GetSelectedWeaponCustomization() const {
    return GetSelectedCustomization().As<WeaponCustomization>();
}
Ref<WeaponCustomization> WeaponData::GetDefaultWeaponCustomization() const {
    return GetDefaultCustomization().As<WeaponCustomization>();
}
Ref<WeaponCustomization> WeaponData::GetSelectedOrDefaultWeaponCustomization() const {
    return GetSelectedOrDefaultCustomization().As<WeaponCustomization>();
}

Unlockable::Key WeaponData::AbilityUnlockedKey() const { return {Type::Bool, "ability_" + Id()}; }

bool WeaponData::IsAbilityUnlocked() const {
    return isAbilityUnlockedPerDefault || DataManager::LoadBool(AbilityUnlockedKey());
}

void WeaponData::SaveAbilityAsUnlocked() {
    DataManager::Save(true, AbilityUnlockedKey());
    if (weaponAbilityLevelable) weaponAbilityLevelable->InvokeUnlockedEvent();
    OnAbilityUnlocked.Raise(this);
    SpawnInNextRound();
}

void WeaponData::SpawnInNextRound() {
    if (!isPowerup || !DataManager::LoadBool(DataManagerKeys::DEFAULT_WEAPONS_UNLOCKED)) return;
    if (auto manager = SpawnPowerupAfterPurchaseManager::Instance())
        manager->SetPowerup(GetDefaultWeaponCustomization());
}

void WeaponData::SaveAsUnlocked() {
    DataManager::Save(true, {Type::Bool, Id()});
    SpawnInNextRound();
    GetDefaultCustomization()->SaveAsUnlocked();
    GetDefaultCustomization()->SaveAsSelected();
    OnUnlocked.Raise(this);
    OnNewUnlocked.Raise(this);
}

bool WeaponData::IsSelected() const {
    return IsUnlocked() && (isPowerup || DataManager::LoadString(DataManagerKeys::SELECTED_WEAPON) == Id());
}

void WeaponData::SaveAsSelected() {
    if (!IsUnlocked()) return;
    if (!isPowerup) DataManager::Save(Id(), DataManagerKeys::SELECTED_WEAPON);
    AdvancedUnlockable::SaveAsSelected();
}

std::vector<Unlockable::Key> WeaponData::GetKeys() const {
    std::vector<Key> keys = AdvancedUnlockable::GetKeys();
    keys.insert(keys.begin() + 1, AbilityUnlockedKey());
    keys.push_back(weaponLevelable->LevelKey());
    if (weaponAbilityLevelable) keys.push_back(weaponAbilityLevelable->LevelKey());
    return keys;
}

void WeaponData::SaveCurrentWatchedAds(int watched) {
    DataManager::Save(watched, {Type::Int, "ads_count_" + GetDefaultCustomization()->Id()});
    OnAdWatched.Raise(this);
}

}  // namespace Zandrel
