#pragma once

#include "game/collection/Customizable.h"

namespace Zandrel {

class WeaponAbilityLevelable;
class WeaponCustomizable;
class WeaponCustomization;
class WeaponLevelable;

/// A weapon of the catalogue. Power-ups are spawned in rounds instead of being chosen. What concerns its sale is that
/// of its default look.
class WeaponData : public AdvancedUnlockable {
public:
    static inline StaticEvent<Ref<WeaponData>> OnNewUnlocked, OnNewSelected, OnAbilityUnlocked;

    LocalizedString WeaponName() const { return weaponName; }
    bool IsPowerup() const { return isPowerup; }
    bool HasPowerupEvolution() const { return hasPowerupEvolution; }
    LocalizedString UnevolvedDescription() const { return unevolvedDescription; }
    bool IsPremiumPathWeapon() const { return isPremiumPathWeapon; }
    const std::string& IapProductId() const { return iapProductId; }
    int InventorySortPriority() const { return inventorySortPriority; }
    /// Hears 1 for every box destroyed while this weapon is in use.
    Ref<IntEvent> OnBoxDestroyed() const { return onBoxDestroyed; }

    // --- looks and levels
    Ref<WeaponCustomizable> GetWeaponCustomizable() const { return weaponCustomizable; }
    const std::vector<Ref<WeaponCustomization>>& WeaponCustomizations() const;
    Ref<WeaponCustomization> GetSelectedWeaponCustomization() const;
    Ref<WeaponCustomization> GetDefaultWeaponCustomization() const;
    Ref<WeaponCustomization> GetSelectedOrDefaultWeaponCustomization() const;
    Ref<WeaponLevelable> GetWeaponLevelable() const { return weaponLevelable; }
    Ref<WeaponAbilityLevelable> GetWeaponAbilityLevelable() const { return weaponAbilityLevelable; }

    // --- its ability
    bool HasWeaponAbility() const { return abilityType && weaponAbilityLevelable; }
    const Class* AbilityType() const { return abilityType; }
    LocalizedString AbilityName() const { return abilityName; }
    LocalizedString AbilityDescription() const { return abilityDescription; }
    int AbilityUnlockCost() const { return abilityUnlockCost; }
    bool IsAbilityUnlockedPerDefault() const { return isAbilityUnlockedPerDefault; }
    bool IsAbilityUnlocked() const;
    /// For those who have paid for it.
    void SaveAbilityAsUnlocked();

    // --- as every catalogue item
    LocalizedString UnlockableName() const override { return weaponName; }
    void SaveAsUnlocked() override;
    bool IsSelected() const override;
    void SaveAsSelected() override;
    std::vector<Key> GetKeys() const override;
    int RequiredPlayerLevel() const override { return requiredPlayerLevel; }
    Ref<TierData> Tier() const override { return tier; }
    Ref<Customizable> GetCustomizable() const override;
    Ref<Levelable> GetLevelable() const override;
    Ref<Levelable> GetAbilityLevelable() const override;

    bool IsHiddenUnlockable() const override { return GetDefaultCustomization()->IsHiddenUnlockable(); }
    bool IsHalfHiddenUnlockable() const override { return GetDefaultCustomization()->IsHalfHiddenUnlockable(); }
    bool CanBuyUnlockable() const override { return GetDefaultCustomization()->CanBuyUnlockable(); }
    int ItemPrice() const override { return GetDefaultCustomization()->ItemPrice(); }
    Ref<LimitedEventData> OnlyAvailableDuringEventData() const override {
        return GetDefaultCustomization()->OnlyAvailableDuringEventData();
    }
    bool HasSpecialUnlockCondition() const override { return GetDefaultCustomization()->HasSpecialUnlockCondition(); }
    Ref<Object> SpecialUnlockConditionPopup() const override {
        return GetDefaultCustomization()->SpecialUnlockConditionPopup();
    }
    LocalizedString SpecialUnlockConditionInfo() const override {
        return GetDefaultCustomization()->SpecialUnlockConditionInfo();
    }
    bool IsCodeItem() const override { return GetDefaultCustomization()->IsCodeItem(); }
    bool IsUnlockableThroughBundle() const override { return GetDefaultCustomization()->IsUnlockableThroughBundle(); }
    ProductsIAP BundleProduct() const override { return GetDefaultCustomization()->BundleProduct(); }
    int AdsToWatch() const override { return GetDefaultCustomization()->AdsToWatch(); }
    int DailyAdAmountLimit() const override { return GetDefaultCustomization()->DailyAdAmountLimit(); }
    bool IsSpecialAdOffer() const override { return GetDefaultCustomization()->IsSpecialAdOffer(); }
    int CurrentWatchedAds() const override { return GetDefaultCustomization()->CurrentWatchedAds(); }
    void SetAdsToWatch(int ads) override { GetDefaultCustomization()->SetAdsToWatch(ads); }
    void SaveCurrentWatchedAds(int watched) override;

protected:
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    Key AbilityUnlockedKey() const;
    /// Once the gifts of the first start are given, the next round brings a power-up that was just won or bought.
    void SpawnInNextRound();

    LocalizedString weaponName;
    Ref<TierData> tier;
    int requiredPlayerLevel = 1;
    bool isPremiumPathWeapon = false;
    std::string iapProductId;
    int inventorySortPriority = 0;
    Ref<WeaponCustomizable> weaponCustomizable;
    Ref<WeaponLevelable> weaponLevelable;
    bool isAbilityUnlockedPerDefault = false;
    int abilityUnlockCost = 0;
    Ref<WeaponAbilityLevelable> weaponAbilityLevelable;
    const Class* abilityType = nullptr;
    LocalizedString abilityName, abilityDescription;
    bool isPowerup = false, hasPowerupEvolution = false;
    LocalizedString unevolvedDescription;
    Ref<IntEvent> onBoxDestroyed;
    EDITOR_FIELDS(WeaponData, AdvancedUnlockable, weaponName, tier, requiredPlayerLevel, isPremiumPathWeapon,
                  iapProductId, inventorySortPriority, weaponCustomizable, weaponLevelable, isAbilityUnlockedPerDefault,
                  abilityUnlockCost, weaponAbilityLevelable, abilityType, abilityName, abilityDescription, isPowerup,
                  hasPowerupEvolution, unevolvedDescription, onBoxDestroyed)
};

}  // namespace Zandrel
