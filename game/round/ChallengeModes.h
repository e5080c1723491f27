#pragma once

#include "game/collection/goals/ChallengeManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

class Weapon;

/// The rule of a dare: it has lives and a goal of its own, pays no experience, and ends the round as won or lost.
class ChallengeModeBase : public Component {
public:
    bool IsWon() const { return isWon; }
    float Progress() const { return progress; }  ///< 0 to 1
    bool IsActive() const { return isActive; }
    /// Null without a dare of the day.
    const ChallengeEntry* Entry() const { return entry; }

    /// At the start and after a second chance.
    void SetActive();
    void SetChallengeVictory() { End(true, GameManager::GameOverReason::None); }
    void SetChallengeFailure(GameManager::GameOverReason reason) { End(false, reason); }
    virtual void OnRespawn() {}

    virtual std::string GetDescription() const = 0;
    virtual std::string GetRemainingProgressText() const = 0;
    virtual std::string GetCompletedProgressText() const = 0;

protected:
    void OnStarted() override;
    void SetProgress(float share) { progress = Clamp01(share); }
    /// No weapon of this round holds more.
    void LimitAmmunition(int bullets);

    LocalizedString challengeDescription, remainingProgressText, completedProgressText;

private:
    void End(bool won, GameManager::GameOverReason reason);
    void OnLiveRemoved();
    void OnGameEnd();

    Scenes scene{};
    int challengeLives = 1;
    EDITOR_FIELDS(ChallengeModeBase, Component, scene, challengeLives, challengeDescription, remainingProgressText,
                  completedProgressText)
    SHOWN(isWon, progress)
    const ChallengeEntry* entry = nullptr;
    bool isWon = false, isActive = false;
    float progress = 0;
};

/// So many boxes.
class ChallengeModeBoxGoal : public ChallengeModeBase {
public:
    std::string GetDescription() const override;
    std::string GetRemainingProgressText() const override;
    std::string GetCompletedProgressText() const override;

protected:
    void OnStarted() override;
    virtual int Goal() const { return boxesToDestroy; }
    int boxesLeft = 0;

private:
    void OnBoxDestroyed(Ref<Box> box);
    int boxesToDestroy = 40;
    EDITOR_FIELDS(ChallengeModeBoxGoal, ChallengeModeBase, boxesToDestroy)
};

/// The same with a small magazine.
class ChallengeModeBoxGoalOneInTheChamber : public ChallengeModeBoxGoal {
protected:
    void OnStarted() override;

private:
    int fixedAmmo = 1;
    EDITOR_FIELDS(ChallengeModeBoxGoalOneInTheChamber, ChallengeModeBoxGoal, fixedAmmo)
};

/// So many boxes before the time is up. A second chance brings all of the time.
class ChallengeModeBoxSprint : public ChallengeModeBoxGoal {
public:
    void OnRespawn() override { remainingTime = survivalTime; }
    std::string GetDescription() const override;
    std::string GetCompletedProgressText() const override;

protected:
    void OnStarted() override;
    void OnPhysicsStep() override;
    int Goal() const override { return targetBoxesToDestroy; }

private:
    float survivalTime = 30;  // seconds
    int targetBoxesToDestroy = 30;
    EDITOR_FIELDS(ChallengeModeBoxSprint, ChallengeModeBoxGoal, survivalTime, targetBoxesToDestroy)
    float remainingTime = 0, timeSpent = 0;
};

/// Stay alive for so long.
class ChallengeModeSurvival : public ChallengeModeBase {
public:
    std::string GetDescription() const override;
    std::string GetRemainingProgressText() const override;
    std::string GetCompletedProgressText() const override;

protected:
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    float survivalTime = 30;  // seconds
    EDITOR_FIELDS(ChallengeModeSurvival, ChallengeModeBase, survivalTime)
    float remainingTime = 0;
};

/// The same with one bullet at a time.
class ChallengeModeOneInTheChamber : public ChallengeModeSurvival {
protected:
    void OnStarted() override;
    EDITOR_FIELDS(ChallengeModeOneInTheChamber, ChallengeModeSurvival)
};

}  // namespace Zandrel
