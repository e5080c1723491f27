#include "game/round/GravityManager.h"

#include "engine/Physics.h"
#include "game/collection/BoxTypes.h"
#include "game/round/GameManager.h"
#include "game/round/Lesson.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/WeaponAbilityHandler.h"

namespace Zandrel {

COMPONENT(GravityManagerBase);
COMPONENT(DefaultGravityManager);

void GravityManagerBase::SetGravity(float newGravity) {
    gravity = newGravity;
    Physics::SetGravity({0, gravity});
}

void DefaultGravityManager::SetGravity(float newGravity) {
    GravityManagerBase::SetGravity(isTest ? testGravity : newGravity);
}

void DefaultGravityManager::OnCreated() {
    GravityManagerBase::OnCreated();
    SetGravity(startGravity);
    if (isTest) return;
    BoxSpawnManager::onBoxDestroyed.Add(this, &DefaultGravityManager::OnBoxDestroyed);
    BoxSpawner::onBeforeBoxThrown.Add(this, &DefaultGravityManager::OnBeforeBoxThrown);
    PowerupManager::onPowerupStarted.Add(this, &DefaultGravityManager::OnPowerupStarted);
    PowerupManager::onWillEndPowerup.Add(this, &DefaultGravityManager::WillEndPowerup);
    GameManager::onGameRespawn.Add(this, &DefaultGravityManager::OnGameRespawn);
    WeaponAbilityHandler::OnActionAbilityActivated.Add(this, &DefaultGravityManager::OnAbilityActivated);
    WeaponAbilityHandler::OnActionAbilityDeActivated.Add(this, &DefaultGravityManager::OnAbilityDeActivated);
}

void DefaultGravityManager::OnBoxDestroyed(Ref<Box>) {
    if (!eventGravityActive) {
        IncreaseGravity();
    } else if (BoxSpawnManager::Instance()->BoxesInAir().empty()) {
        ExitEventGravity();
    }
}

void DefaultGravityManager::IncreaseGravity() {
    bool isRound = !Lesson::TutorialActiveOrWillBeActive && !GameManager::IsInSandbox();
    if (stopGravityIncrease || !isRound) return;
    if (PowerupManager::IsPowerupActive()) {
        SetGravity(gravity - PowerupManager::Instance()->ActivePowerup()->GravityIncreaseFactor());
    } else if (gravity > maxGravity) {
        SetGravity(gravity - increaseByEachStep);
    }
}

// --- power-ups and second chances

void DefaultGravityManager::OnPowerupStarted() {
    gravityBeforePowerup = eventGravityActive ? gravityBeforeEvent : gravity;
}

void DefaultGravityManager::WillEndPowerup() {
    if (eventGravityActive) {
        gravityBeforeEvent = gravityBeforePowerup;
    } else {
        SetGravity(gravityBeforePowerup);
    }
}

void DefaultGravityManager::OnGameRespawn() {
    float base = eventGravityActive ? gravityBeforeEvent : gravity;
    eventGravityActive = false;
    SetGravity(std::min(base + respawnDecreaseGravity, startGravity));
}

// --- event boxes

void DefaultGravityManager::OnBeforeBoxThrown(Ref<Box> boxTemplate) {
    bool isEvent = boxTemplate && boxTemplate->Type() == BoxType::Event;
    if (isEvent && !GameManager::IsInSandbox()) EnterEventGravity();
}

void DefaultGravityManager::EnterEventGravity() {
    if (eventGravity >= 0) return Log::Warning("eventGravity must be negative. Skipping event gravity.");
    if (!std::exchange(eventGravityActive, true)) gravityBeforeEvent = gravity;
    ApplyGravityKeepingTrajectories(eventGravity);
}

void DefaultGravityManager::ExitEventGravity() {
    eventGravityActive = false;
    ApplyGravityKeepingTrajectories(gravityBeforeEvent);
}

/// Boxes in the air stay on their paths; they only get faster or slower on them.
void DefaultGravityManager::ApplyGravityKeepingTrajectories(float newGravity) {
    float old = Physics::Gravity().y;
    SetGravity(newGravity);
    if (old >= 0 || gravity >= 0 || gravity == old) return;
    float factor = std::sqrt(gravity / old);
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        box->PhysicsBody()->SetVelocity(box->PhysicsBody()->Velocity() * factor);
        box->PhysicsBody()->SetSpin(box->PhysicsBody()->Spin() * factor);
    }
}

}  // namespace Zandrel
