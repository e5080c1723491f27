#pragma once

#include "game/collection/goals/ComboModeManager.h"

namespace Zandrel {

class Weapon;

/// Takes the round of a combo ride from stretch to stretch: each hands out its weapon over an empty sky. After the last
/// one the first comes again, further up.
class ComboModeIngameManager : public Singleton<ComboModeIngameManager> {
public:
    static inline StaticEvent<const Checkpoint&> onCheckpointReached;  ///< with the one that is completed

    size_t CurrentCheckpointIndex() const { return static_cast<size_t>(currentCheckpointIndex); }
    /// Empty before the round starts.
    const Checkpoint* CurrentCheckpoint() const { return currentCheckpoint; }
    /// Added to every combo of the data once the stretches come again.
    int ComboOffset() const { return comboOffset; }
    /// To which a lost combo falls back.
    int GetComboResetValue() const { return currentCheckpoint ? currentCheckpoint->startCombo + comboOffset : 0; }
    /// Of all rides, as this one began.
    int HighestComboBeforeRun() const { return highestComboBeforeRun; }

protected:
    void OnCreated() override;

private:
    void OnGameStart();
    void OnComboChanged(int newCombo);
    void Advance();
    void CheckAndGiveRewards(int currentCombo);
    void GiveReward(const ComboReward& reward);
    void SetBulletLimit(Ref<Weapon> weapon);
    void RemoveAllBoxes(Ref<Weapon>);

    int fixedWeaponAmmo = 8;
    EDITOR_FIELDS(ComboModeIngameManager, Singleton<ComboModeIngameManager>, fixedWeaponAmmo)
    SHOWN(currentCheckpointIndex, comboOffset)

    int currentCheckpointIndex = 0, comboOffset = 0;
    const Checkpoint* currentCheckpoint = nullptr;
    int highestComboBeforeRun = 0;
};

}  // namespace Zandrel
