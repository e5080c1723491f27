#include "game/round/ride/ComboModeIngameManager.h"

#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/DataManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(ComboModeIngameManager);

void ComboModeIngameManager::OnCreated() {
    Singleton::OnCreated();
    ComboModeManager::Instance()->ResetWeaponAssignments();  // before the first weapon is chosen
    GameManager::onGameStart.Add(this, &ComboModeIngameManager::OnGameStart);
    ComboCountManager::onComboChanged.Add(this, &ComboModeIngameManager::OnComboChanged);
    WeaponManager::onWeaponCreated.Add(this, &ComboModeIngameManager::SetBulletLimit);
    WeaponManager::onWeaponSwitched.Add(this, &ComboModeIngameManager::SetBulletLimit);
    WeaponManager::onWeaponSwitched.Add(this, &ComboModeIngameManager::RemoveAllBoxes);
}

void ComboModeIngameManager::OnGameStart() {
    highestComboBeforeRun = DataManager::LoadInt(DataManagerKeys::COMBO_MODE_HIGHEST_COMBO);
    const std::vector<Checkpoint>& checkpoints = ComboModeManager::Instance()->Checkpoints();
    if (checkpoints.empty()) return;
    currentCheckpoint = &checkpoints.front();
    currentCheckpointIndex = comboOffset = 0;
}

// --- on the way

void ComboModeIngameManager::OnComboChanged(int newCombo) {
    if (!currentCheckpoint) return;
    CheckAndGiveRewards(newCombo);
    if (newCombo >= currentCheckpoint->endCombo + comboOffset) Advance();
}

void ComboModeIngameManager::Advance() {
    const std::vector<Checkpoint>& checkpoints = ComboModeManager::Instance()->Checkpoints();
    const Checkpoint& completed = *currentCheckpoint;
    if (++currentCheckpointIndex >= static_cast<int>(checkpoints.size())) {
        comboOffset += checkpoints.back().endCombo;
        currentCheckpointIndex = 0;
    }
    currentCheckpoint = &checkpoints[CurrentCheckpointIndex()];
    WeaponManager::Instance()->WillSwitchWeapon(
        ComboModeManager::Instance()->GetWeaponForCheckpoint(CurrentCheckpointIndex()));
    onCheckpointReached.Raise(completed);
}

void ComboModeIngameManager::CheckAndGiveRewards(int currentCombo) {
    Ref<ComboModeManager> ride = ComboModeManager::Instance();
    for (const ComboReward& reward : ride->ComboRewards()) {
        if (currentCombo < reward.comboThreshold + comboOffset || ride->IsRewardClaimed(reward.comboThreshold))
            continue;
        GiveReward(reward);
        ride->ClaimReward(reward.comboThreshold);
    }
}

void ComboModeIngameManager::GiveReward(const ComboReward& reward) {
    int gold = reward.goldReward > 0 ? ComboModeManager::Instance()->GetScaledGoldReward(reward.goldReward) : 0;
    if (gold > 0) GoldManager::Instance()->AddValueIngame(gold);
    if (reward.evolutionTokenReward > 0) EvolutionTokenManager::Instance()->AddValueIngame(reward.evolutionTokenReward);
    Log::Message("Rewards given at combo " + std::to_string(reward.comboThreshold) + ": " + std::to_string(gold) +
                 " gold (base " + std::to_string(reward.goldReward) + "), " +
                 std::to_string(reward.evolutionTokenReward) + " tokens");
}

// --- its weapons

void ComboModeIngameManager::SetBulletLimit(Ref<Weapon> weapon) {
    if (weapon->GetAmmunition()) weapon->GetAmmunition()->SetBulletLimit(fixedWeaponAmmo);
}

void ComboModeIngameManager::RemoveAllBoxes(Ref<Weapon>) {
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other,
                                                BoxDestroyReason::ComboModeWeaponSwitching);
}

}  // namespace Zandrel
