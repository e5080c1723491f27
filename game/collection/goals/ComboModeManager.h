#pragma once

#include <set>

#include "game/collection/TierData.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class WeaponCustomization;
class WeaponData;

/// A stretch of the combo ride: from one combo to another with one weapon.
struct Checkpoint {
    int startCombo = 0, endCombo = 0;
    TierData::Type weaponTier = TierData::Type::Common;
    bool isPowerup = false;
    // How the combo looks and sounds from here on.
    Colour displayColor;
    float fontSize = 24;
    Ref<Sound> sound;
    RECORD_FIELDS(Checkpoint, startCombo, endCombo, weaponTier, isPowerup, displayColor, fontSize, sound)
};

struct ComboReward {
    int comboThreshold = 0;  ///< also its identity
    int goldReward = 0;      ///< before it grows with the day's weapon
    int evolutionTokenReward = 0;
    bool HasRewards() const { return goldReward > 0 || evolutionTokenReward > 0; }
    RECORD_FIELDS(ComboReward, comboThreshold, goldReward, evolutionTokenReward)
};

/// The combo ride of the day: which weapon each stretch hands out, the same for all players, which rewards have been
/// paid, and how far the player came. The day is that of the trusted date on which the ride began: midnight changes
/// nothing on the way.
class ComboModeManager : public SingletonDDOL<ComboModeManager>, public IPreloadable {
public:
    const std::vector<Checkpoint>& Checkpoints() const { return checkpoints; }
    const std::vector<ComboReward>& ComboRewards() const { return comboRewards; }
    /// Empty if the catalogue has no weapon for it.
    Ref<WeaponCustomization> GetWeaponForCheckpoint(size_t checkpointIndex);

    /// Today becomes the day of the ride, for its screen and for each new round.
    void ResetWeaponAssignments();
    bool IsRewardClaimed(int comboThreshold) const { return claimedRewardsToday.contains(comboThreshold); }
    void ClaimReward(int comboThreshold);
    /// What a reward pays today.
    int GetScaledGoldReward(int baseGoldReward);

    /// Of the day; empty before its first box.
    std::optional<int> GetHighestComboToday() const;
    /// For every box: raises the records of all days and of this one.
    void UpdateHighestCombo(int combo);

    Routine InvokeLoadable() override { return InitializeAsync(); }
    bool HasTaskFinished() const override { return hasTaskFinished; }
    std::string PreloadableName() const override { return "Zandrel.Systems.ComboMode.ComboModeManager"; }

protected:
    void OnCreated() override;

private:
    Routine InitializeAsync();
    void InitializeGoldMultiplier();
    void GenerateCheckpointWeaponAssignments();
    std::vector<Ref<WeaponData>> GetWeaponsByTier(TierData::Type tier, bool isPowerup) const;

    std::vector<Checkpoint> checkpoints;
    std::vector<ComboReward> comboRewards;
    std::vector<Ref<WeaponData>> blockedWeapons;
    EDITOR_FIELDS(ComboModeManager, SingletonDDOL<ComboModeManager>, checkpoints, comboRewards, blockedWeapons)

    bool hasTaskFinished = false;
    std::optional<DateTime> day;  // empty before the first trusted date
    std::set<int> claimedRewardsToday;
    std::vector<Ref<WeaponCustomization>> checkpointWeaponAssignments;  // empty until somebody asks
    int goldMultiplierWeaponLevel = -1;                                 // -1: not settled yet
};

}  // namespace Zandrel
