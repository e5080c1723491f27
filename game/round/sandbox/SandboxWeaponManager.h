#pragma once

#include "game/collection/WeaponCustomization.h"
#include "game/round/Playground.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

class FaultyGameLabel;
struct SandboxSettingsModel;

/// The playground's weapons: up to four, side by side, that all follow the same finger. One place is selected; the
/// settings edit that one, and its weapon is the active one for everybody else. While the settings are open, changes
/// wait until they close.
class SandboxWeaponManager : public WeaponManager, public Playground {
public:
    static constexpr int MAX_WEAPON_SLOTS = 4;
    template <class T>
    using PerSlot = std::array<T, MAX_WEAPON_SLOTS>;
    static Ref<SandboxWeaponManager> Instance() { return WeaponManager::Instance().As<SandboxWeaponManager>(); }

    /// The player's switches outlive the visit.
    static inline PerRun<PerSlot<bool>> WeaponAbilityEnabledPerSlot = PerSlot<bool>{true, true, true, true};
    static inline PerRun<PerSlot<bool>> AutoFireEnabledPerSlot, LockRotationEnabledPerSlot;
    /// Chosen before the playground was entered.
    static inline PerRun<Ref<WeaponData>> PreSceneSelectedWeapon;

    // --- places
    PerSlot<Ref<WeaponCustomization>> WeaponCustomizations;
    bool SlotHasWeapon(int slot) const;
    int CurrentSelectedSlotIndex() const { return currentSelectedSlotIndex; }
    Ref<WeaponCustomization> SelectedSandboxWeaponCustomization() const { return SkinAt(currentSelectedSlotIndex); }
    Ref<WeaponData> SelectedSandboxWeapon() const;
    void SetWeaponSlotIndex(int slot) { currentSelectedSlotIndex = slot; }
    void SelectFirstNonEmptySlot();
    /// Leaves an empty place for the nearest full one before it.
    void RestoreWeaponSlotSelection();
    Ref<WeaponCustomization> DefaultSandboxWeaponCustomization() const { return defaultSandboxWeaponCustomization; }

    // --- how they are set
    int GetSandboxWeaponLevel(int slot) const { return sandboxWeaponLevels.at(static_cast<size_t>(slot)); }
    void SetSandboxWeaponLevel(int slot, int level);
    /// Without a new weapon.
    void RestoreSandboxWeaponLevel(int slot, int level);
    void SetAutoFireEnabled(int slot, bool enabled);
    void SetLockRotationEnabled(int slot, bool enabled);
    void SetWeaponAbilityEnabled(int slot, bool enabled);
    /// By the place at which the weapon stands.
    bool IsAbilityEnabled(Ref<Weapon> weapon) const override;
    void LoadWeaponLoadout(const SandboxSettingsModel& settings);
    /// What stored settings want at a place; none if it is empty or the catalogue doesn't know it.
    static Ref<WeaponCustomization> FindSkin(const SandboxSettingsModel& settings, size_t slot);

    // --- live weapons
    Ref<Weapon> ActiveWeapon() const override { return WeaponAt(currentSelectedSlotIndex); }
    Ref<Weapon> WeaponAt(int slot) const { return activeWeapons.at(static_cast<size_t>(slot)); }
    /// Into the selected place, once its weapon has finished its shot.
    void WillSwitchWeapon(Ref<WeaponCustomization> weapon) override;
    void OnRemoveWeaponCompleted(Ref<Object> weapon) override { Destroy(weapon); }
    void BeginChoosingWeapons() { isChoosingWeapon = true; }
    /// Brings what was chosen meanwhile.
    void EndChoosingWeapons();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisposed() override;
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings) override;

private:
    Ref<WeaponCustomization> SkinAt(int slot) const { return WeaponCustomizations.at(static_cast<size_t>(slot)); }
    void OnNewWeaponCustomizationSelected(Ref<WeaponCustomization> weapon);
    void OnWeaponUnequipped(int slot);
    void OnSlotChanged(int slot);
    Routine WillSwitchWeaponAtSlot(size_t slot);
    void RemoveWeaponFromSlot(size_t slot);
    void CreateWeaponFromAsset(size_t slot);
    void OnWeaponInstantiated(Ref<WeaponCustomization> weapon, Ref<Object> instance, size_t slot);
    void SyncAbilityCharge(Ref<Weapon> weapon, Ref<Weapon> previous) const;
    void ApplyAbilitySwitch(size_t slot) const;
    void OnCreateWeaponFromAssetFailed(const std::string& error);

    Ref<WeaponCustomization> defaultSandboxWeaponCustomization;
    Ref<FaultyGameLabel> brokenWeaponInfoText;
    EDITOR_FIELDS(SandboxWeaponManager, WeaponManager, defaultSandboxWeaponCustomization, brokenWeaponInfoText)

    PerSlot<Ref<Weapon>> activeWeapons;
    PerSlot<Vec2> weaponOriginPoints;
    PerSlot<Routine> switches;
    PerSlot<WeaponLoadManager::SpawnRequest> pendingSpawns;
    PerSlot<int> sandboxWeaponLevels{1, 1, 1, 1};
    PerSlot<bool> pendingWeaponChanges{};
    bool isChoosingWeapon = false;
    int currentSelectedSlotIndex = 0;
};

}  // namespace Zandrel
