#pragma once

#include "engine/Animator.h"
#include "game/Zandrel.h"
#include "game/collection/WeaponStats.h"
#include "game/round/GameManager.h"

namespace Zandrel {

class Ammunition;
class Trajectory;
class WeaponAbilityChargeDisplay;
class WeaponAbilityHandler;
class WeaponCustomization;
class WeaponInputHandler;

/// What every weapon does: it rolls in, turns to where the player aims, fires when he says so and its pace allows it,
/// and rolls out. What a shot is, derived classes say.
class Weapon : public Component {
public:
    Event<> OnAfterInputSetup, onStartAim, onStopAim, onShotFired, onForceRemoveTrajectory, onRemoveWeapon;

    /// Right after it was made. The level counts in the playground; elsewhere it is the player's.
    void Initialize(Ref<WeaponCustomization> weaponCustomization, int sandboxLevel = 1);
    Ref<WeaponCustomization> GetWeaponCustomization() const { return weaponCustomization; }
    const WeaponStats& CurrentLevelWeaponStats() const { return stats; }

    // --- its state
    /// Whether it takes input now.
    bool Active() const;
    bool IsActiveWeapon() const { return isActiveWeapon; }
    virtual bool CanShoot() const;
    virtual float GetBulletSpeed() const = 0;  ///< units a second
    Ref<Ammunition> GetAmmunition() const { return ammunition; }
    Ref<WeaponInputHandler> InputHandler() const { return inputHandler; }
    Ref<WeaponAbilityHandler> AbilityHandler() const { return abilityHandler; }
    Ref<WeaponAbilityChargeDisplay> GetWeaponAbilityChargeDisplay() const { return chargeDisplay; }
    Ref<Object> RotateOnAim() const { return rotateOnAim; }
    Ref<Object> ShotPoint() const { return shotPoint; }  ///< where shots start, and where to
    Ref<Animator> GetAnimator() const { return animator; }
    Ref<Object> BulletInterface() const { return bulletInterface; }
    bool NoComboChains() const { return noComboChains; }

    // --- for abilities
    void TryFireShot() {
        if (canShoot) FireShot();
    }
    void ForceFireShot() { FireShot(); }
    void ForceAiming() { StartAim(); }
    /// Turns towards a point of the world and returns how many degrees are still missing.
    virtual float RotateAt(Vec2 point, float speedMultiplier);
    virtual void ResetAimWithoutShot();
    /// Also what it has drawn of its aim goes.
    void OnTutorialResetAim() {
        ResetAimWithoutShot();
        ClearTrajectory();
    }
    virtual void RegisterAllInputs();
    virtual void DeregisterAllInputs();
    virtual void RegisterFire();
    virtual void DeregisterFire();

    // --- for its managers
    virtual void UpdateOriginPosition(Vec2 position) { object->SetPosition(position); }
    /// To the other side of the stall.
    virtual void SwitchOrientation();
    /// The lesson decides on the other side before its weapon goes there.
    bool StandsOnRight() const { return appliedOrientation == GameManager::Orientation::Right; }
    /// Without time that runs out.
    void SetComboMode();

    // --- for the playground
    /// Without a magazine, and no power-up.
    void SetPlaygroundMode();
    /// Fires by itself as fast as it can.
    virtual void SetAutoFireEnabled(bool enabled);
    /// Fires without turning.
    virtual void SetLockRotationEnabled(bool enabled) { lockRotationEnabled = enabled; }
    /// To the side of the stall on which the player wants it now.
    virtual void RefreshOrientation();
    virtual void WillRemoveWeapon();
    virtual void RemoveWeapon();

protected:
    void OnCreated() override;
    void OnStarted() override;

    void RegisterRotation();  // for weapons that only turn
    void DeregisterRotation();
    virtual void StartAim();
    virtual void SetRotation(float angle);
    virtual void WillShoot() {}
    virtual void FireShot();
    virtual void TriggerShotEffects();
    virtual void OnRollInCompleted() { isActiveWeapon = true; }
    void StartAutoFire() { WorksWhileHeld() ? StartRunning() : TryFireShot(); }

    // --- weapons that work for as long as the player holds them, instead of firing when he says so
    virtual bool WorksWhileHeld() const { return false; }
    virtual void StartRunning() {}
    virtual void StopRunning() {}

    bool AutoFireEnabled() const { return autoFire.IsRunning(); }
    bool LockRotationEnabled() const { return lockRotationEnabled; }
    void ClearTrajectory() { onForceRemoveTrajectory.Raise(); }
    float RollSeconds() const;

    float fireRate = 0;
    bool isActiveWeapon = false, willRemoveWeapon = false, canShoot = true;

private:
    void SetUpAbility();
    void ResetRotation();
    void OnGameOver();
    void InputHandler_OnAimAction(bool aiming);
    void InputHandler_OnAimRotationChanged(float angle);
    Routine AutoFire();
    void InputHandler_OnFire() { FireShot(); }
    void InputHandler_OnDragStateChanged(bool dragging);

    Ref<Object> rotateOnAim, shotPoint;
    Ref<Animator> animator;
    std::string rollInAnimation;
    Ref<Object> bulletInterface;
    Ref<Object> abilityChargeDisplayTemplate;
    bool noComboChains = false;
    EDITOR_FIELDS(Weapon, Component, rotateOnAim, shotPoint, animator, rollInAnimation, bulletInterface,
                  abilityChargeDisplayTemplate, noComboChains)

    Ref<WeaponCustomization> weaponCustomization;
    WeaponStats stats;
    Ref<Ammunition> ammunition;
    Ref<WeaponInputHandler> inputHandler;
    Ref<WeaponAbilityHandler> abilityHandler;
    Ref<WeaponAbilityChargeDisplay> chargeDisplay;
    GameManager::Orientation appliedOrientation = GameManager::Orientation::Left;
    bool lockRotationEnabled = false;
    Routine autoFire, cadence;
};

/// Hears the animation of a weapon.
class WeaponAnimator : public Component {
public:
    void RollInAnimationCompleted() {}
    void RollOutAnimationCompleted() {}
    void OnRollOutStart() {}

private:
    EDITOR_FIELDS(WeaponAnimator, Component)
    OPERATIONS(RollInAnimationCompleted, RollOutAnimationCompleted, OnRollOutStart)
};

/// Keeps a weapon until its lasting shot has ended.
class DelayWeaponDestroy : public Component {
public:
    Event<> onShotCompleted;
    bool ShotActive = false;

    void ShotFired() { ShotActive = true; }
    void ShotCompleted() {
        ShotActive = false;
        onShotCompleted.Raise();
    }

private:
    EDITOR_FIELDS(DelayWeaponDestroy, Component)
};

}  // namespace Zandrel
