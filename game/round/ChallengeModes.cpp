#include "game/round/ChallengeModes.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/PluralFormatter.h"
#include "game/round/LivesManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(ChallengeModeBase);
COMPONENT(ChallengeModeBoxGoal);
COMPONENT(ChallengeModeBoxGoalOneInTheChamber);
COMPONENT(ChallengeModeBoxSprint);
COMPONENT(ChallengeModeSurvival);
COMPONENT(ChallengeModeOneInTheChamber);

// --- all

void ChallengeModeBase::OnStarted() {
    SetActive();
    entry = ChallengeManager::Instance() ? ChallengeManager::Instance()->ActiveChallenge() : nullptr;
    LivesManager::Instance()->OverwriteLives(challengeLives);
    LivesManager::onLiveRemoved.Add(this, &ChallengeModeBase::OnLiveRemoved);
    GameManager::Instance()->SetChallenge(this);
    GameManager::onGameEnd.Add(this, &ChallengeModeBase::OnGameEnd);
}

void ChallengeModeBase::SetActive() {
    isActive = true;
    if (PlayerLevelManager::Instance()) PlayerLevelManager::Instance()->AllowXPGain = false;
    if (SpecialLevelManager::Instance()) SpecialLevelManager::Instance()->AllowXPGain = false;
}

void ChallengeModeBase::OnGameEnd() {
    isActive = false;
    if (PlayerLevelManager::Instance()) PlayerLevelManager::Instance()->EnableXPGain();
    if (SpecialLevelManager::Instance()) SpecialLevelManager::Instance()->EnableXPGain();
}

/// Boxes that burst after the round is over change nothing any more.
void ChallengeModeBase::End(bool won, GameManager::GameOverReason reason) {
    if (!isActive || !GameManager::GameRunning) return;
    won ? CLogger::LogSuccess("Challenge mode SUCCESS") : CLogger::LogWarning("Challenge mode GAME OVER");
    isActive = false;
    isWon = won;
    GameManager::Instance()->GameOver(reason);
}

void ChallengeModeBase::OnLiveRemoved() {
    if (LivesManager::Instance()->CurrentLives() <= 0) SetChallengeFailure(GameManager::GameOverReason::Lives);
}

void ChallengeModeBase::LimitAmmunition(int bullets) {
    WeaponManager::onWeaponCreated.Add(For(this, [bullets](Ref<Weapon> weapon) {
        if (Ref<Ammunition> ammunition = weapon->object->Find<Ammunition>()) ammunition->SetBulletLimit(bullets);
    }));
}

// --- boxes

void ChallengeModeBoxGoal::OnStarted() {
    ChallengeModeBase::OnStarted();
    boxesLeft = Goal();
    BoxSpawnManager::onBoxDestroyed.Add(this, &ChallengeModeBoxGoal::OnBoxDestroyed);
}

void ChallengeModeBoxGoal::OnBoxDestroyed(Ref<Box> box) {
    if (box->Type() == BoxType::GameOver || box->DestroyReason() == BoxDestroyReason::OutOfBounds) return;
    if (boxesLeft == 1 && !GameManager::GameRunning) return;  // the last one comes too late
    boxesLeft--;
    SetProgress(static_cast<float>(Goal() - boxesLeft) / static_cast<float>(Goal()));
    if (boxesLeft <= 0) SetChallengeVictory();
}

std::string ChallengeModeBoxGoal::GetDescription() const {
    return PluralFormatter::Format(challengeDescription, {static_cast<double>(Goal())});
}
std::string ChallengeModeBoxGoal::GetRemainingProgressText() const {
    return PluralFormatter::Format(remainingProgressText, {static_cast<double>(boxesLeft)});
}
std::string ChallengeModeBoxGoal::GetCompletedProgressText() const {
    return PluralFormatter::Format(completedProgressText, {static_cast<double>(Goal())});
}

void ChallengeModeBoxGoalOneInTheChamber::OnStarted() {
    ChallengeModeBoxGoal::OnStarted();
    LimitAmmunition(fixedAmmo);
}

// --- boxes against the clock

void ChallengeModeBoxSprint::OnStarted() {
    ChallengeModeBoxGoal::OnStarted();
    remainingTime = survivalTime;
}

void ChallengeModeBoxSprint::OnPhysicsStep() {
    if (!IsActive() || !GameManager::GameRunning) return;
    timeSpent += Clock::kPhysicsStep;
    remainingTime -= Clock::kPhysicsStep;
    if (remainingTime <= 0) SetChallengeFailure(GameManager::GameOverReason::Timeout);
}

std::string ChallengeModeBoxSprint::GetDescription() const {
    return PluralFormatter::Format(challengeDescription,
                                   {static_cast<double>(Goal()), static_cast<double>(survivalTime)});
}
std::string ChallengeModeBoxSprint::GetCompletedProgressText() const {
    return PluralFormatter::Format(completedProgressText,
                                   {static_cast<double>(Goal()), std::ceil(static_cast<double>(timeSpent))});
}

// --- time

void ChallengeModeSurvival::OnStarted() {
    ChallengeModeBase::OnStarted();
    remainingTime = survivalTime;
}

void ChallengeModeSurvival::OnPhysicsStep() {
    if (!IsActive() || !GameManager::GameRunning) return;
    remainingTime -= Clock::kPhysicsStep;
    SetProgress(1 - remainingTime / survivalTime);
    if (remainingTime <= 0) SetChallengeVictory();
}

std::string ChallengeModeSurvival::GetDescription() const {
    return PluralFormatter::Format(challengeDescription, {static_cast<double>(survivalTime)});
}
std::string ChallengeModeSurvival::GetRemainingProgressText() const {
    return PluralFormatter::Format(remainingProgressText, {std::ceil(static_cast<double>(remainingTime))});
}
std::string ChallengeModeSurvival::GetCompletedProgressText() const {
    return PluralFormatter::Format(completedProgressText, {static_cast<double>(survivalTime)});
}

void ChallengeModeOneInTheChamber::OnStarted() {
    ChallengeModeSurvival::OnStarted();
    LimitAmmunition(1);
}

// --- beside the rule

/// The weapon of the day, whatever the player has chosen.
class ChallengeWeaponSelector : public Component {
protected:
    void OnCreated() override {
        WeaponManager::Instance()->ForceWeapon(ChallengeManager::Instance()->GetChallengeWeapon());
    }
    EDITOR_FIELDS(ChallengeWeaponSelector, Component)
};
COMPONENT(ChallengeWeaponSelector);

/// No dotted line.
class ChallengeWeaponAimRemover : public Component {
protected:
    void OnCreated() override {
        WeaponManager::OnDefaultWeaponCreated.Add(this, &ChallengeWeaponAimRemover::RemoveLine);
    }

private:
    void RemoveLine() {
        if (Ref<Trajectory> line = WeaponManager::Instance()->ActiveWeapon()->object->FindInChildren<Trajectory>())
            Destroy(line);
    }
    EDITOR_FIELDS(ChallengeWeaponAimRemover, Component)
};
COMPONENT(ChallengeWeaponAimRemover);

}  // namespace Zandrel
