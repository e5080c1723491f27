#pragma once

#include "engine/Picture.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/Preloader.h"

namespace Zandrel {

class WeaponData;

/// An experience track: XP turns into levels with carry-over, and each track has a path of weapons that its levels
/// unlock. XP of rounds stops counting a few levels above the last weapon that the player has unlocked without gaps.
class LevelTrack : public Component, public IPreloadable {
public:
    int CurrentLevel() const { return currentLevel; }
    float CollectedXPForNextLevel() const { return collectedXPForNextLevel; }
    float TotalCollectedXP() const { return totalCollectedXP; }
    int MaxLevel() const { return maxPlayerLevel; }
    bool MaxLevelReached() const { return currentLevel >= maxPlayerLevel; }
    int LockedLevel() const { return lockedLevel; }
    bool IsLevelLocked() const { return currentLevel >= lockedLevel; }

    /// XP of a round: doubled where the player chose that, wasted on a locked level. Returns how much it was.
    float AddIngameXP(float xp);
    /// XP from anywhere else; it knows no lock, and counts in any round.
    void AddXP(float amount);
    /// What is missing to the next level.
    void SkipLevel();
    void ResetLevel();
    /// Off in rounds that earn no XP; every round's end switches it on again.
    bool AllowXPGain = true;
    void EnableXPGain() { AllowXPGain = true; }

    // --- the XP between levels
    float GetRequiredXP(int level) const;  ///< from the level below; beyond the last one so much that no XP reaches it
    float GetRequiredXP(int fromLevel, int toLevel) const;
    float GetTotalRequiredXP(int level) const { return GetRequiredXP(1, level); }
    float GetTotalCollectedXP(int fromLevel) const;

    // --- its weapons
    Ref<WeaponData> GetWeaponUnlockAtLevel(int playerLevel) const;
    Ref<WeaponData> GetNextWeaponToUnlock() const;
    int GetLastContinuouslyUnlockedWeaponIndex() const;  ///< -1 if the first is locked
    int GetLastUnlockedWeaponLevel() const;
    /// The best weapon without gaps, power-ups left out: rewards grow with it.
    Ref<WeaponData> GetLastContinuouslyUnlockedDefaultWeapon() const;
    /// As a reward grows with the weapon of this level, not yet upgraded.
    int GoldWithWeapon(int weaponLevel, int gold) const;
    bool HasWeapon(Ref<WeaponData> weapon) const;

    // --- its crown
    Ref<Picture> GetCrownPreviewSprite() const { return crownPreviewIcon; }
    Ref<Picture> GetCrownEquippedSprite() const { return crownEquippedIcon; }
    bool IsLevelCrownClaimed() const;
    void ClaimLevelCrown();
    void UnclaimLevelCrown();

    Routine InvokeLoadable() override { return Initialize(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override;

protected:
    virtual const DataManagerKeys::Key& SaveKeyLevel() const = 0;
    virtual const DataManagerKeys::Key& SaveKeyLevelXP() const = 0;
    virtual const DataManagerKeys::Key& SaveKeyLevelTotalXP() const = 0;
    virtual const DataManagerKeys::Key& SaveKeyCrownClaimed() const = 0;
    virtual DoubleCurrencyManager::Currency DoubleCurrencyType() const = 0;
    /// What a track does beyond that before it counts as loaded.
    virtual Routine InitializeInsideLoadable();

    virtual void RaiseInitialized() = 0;
    virtual void RaiseXPGained(float amount) = 0;
    virtual void RaiseXPWasted(float amount) = 0;
    virtual void RaiseLevelUp() = 0;
    virtual void RaiseLevelChange(int fromLevel, int toLevel) = 0;
    virtual void RaiseLevelLockUpdated() = 0;

private:
    Routine Initialize();
    void Begin();
    void LoadTrack();
    void UnlockForDebugging();
    void CheckLevelUp();
    void UpdateLockedLevel();
    void OnWeaponUnlocked(Ref<class Unlockable>);
    void SetLevelXP(float xp);

    int maxPlayerLevel = 1, lockPlayerLevelAfter = 0;
    std::vector<int> requiredXP;  // the first one belongs to level 1
    Ref<WeaponPathOrderData> specificLevelWeaponPathOrderData;
    Ref<Picture> crownEquippedIcon, crownPreviewIcon;
    Ref<IntEvent> crownClaimedEvent;
    bool debugLevelActive = false;
    int debugLevel = 1;
    bool debugIngameXpMultiplier = false;
    int debugIngameXpMultiplierValue = 1;
    EDITOR_FIELDS(LevelTrack, Component, maxPlayerLevel, lockPlayerLevelAfter, requiredXP,
                  specificLevelWeaponPathOrderData, crownEquippedIcon, crownPreviewIcon, crownClaimedEvent,
                  debugLevelActive, debugLevel, debugIngameXpMultiplier, debugIngameXpMultiplierValue)

    int currentLevel = 0, lockedLevel = 0;
    float collectedXPForNextLevel = 0, totalCollectedXP = 0;
    bool loaded = false, taskFinished = false;
};

}  // namespace Zandrel
