#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Box;

/// Owns the gravity of the scene, by which a round gets harder: boxes rise as high as ever, only faster.
class GravityManagerBase : public Singleton<GravityManagerBase> {
public:
    float Gravity() const { return gravity; }  ///< below 0
    virtual void SetGravity(float newGravity);

protected:
    float gravity = -8;

private:
    EDITOR_FIELDS(GravityManagerBase, Singleton<GravityManagerBase>)
    SHOWN(gravity)
};

/// Gravity grows with every box that leaves the air. Power-ups grow it by a step of their own and undo that in the end,
/// event boxes fly by a gravity of theirs, a second chance eases it.
class DefaultGravityManager : public GravityManagerBase {
public:
    void SetGravity(float newGravity) override;

protected:
    void OnCreated() override;

private:
    void OnBoxDestroyed(Ref<Box>);
    void OnBeforeBoxThrown(Ref<Box> boxTemplate);
    void OnPowerupStarted();
    void WillEndPowerup();
    void OnGameRespawn();
    void OnAbilityActivated() { stopGravityIncrease = true; }
    void OnAbilityDeActivated() { stopGravityIncrease = false; }
    void IncreaseGravity();
    void EnterEventGravity();
    void ExitEventGravity();
    void ApplyGravityKeepingTrajectories(float newGravity);

    float maxGravity = -30, startGravity = -8;
    float increaseByEachStep = 0.15f;
    float respawnDecreaseGravity = 0, eventGravity = -6;
    bool isTest = false;
    float testGravity = -8;
    EDITOR_FIELDS(DefaultGravityManager, GravityManagerBase, maxGravity, startGravity, increaseByEachStep,
                  respawnDecreaseGravity, eventGravity, isTest, testGravity)

    float gravityBeforePowerup = 0, gravityBeforeEvent = 0;
    bool stopGravityIncrease = false, eventGravityActive = false;
};

}  // namespace Zandrel
