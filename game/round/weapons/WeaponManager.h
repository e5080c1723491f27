#pragma once

#include "game/round/weapons/WeaponLoadManager.h"

namespace Zandrel {

class GameSceneSettings;
class Weapon;
class WeaponCustomization;
class WeaponStats;

/// Brings the round's weapon and swaps others in and out. One switch is pending at a time; the newest wins.
class WeaponManager : public Singleton<WeaponManager> {
public:
    static inline StaticEvent<> OnDefaultWeaponCreated;  ///< the round may begin
    static inline StaticEvent<> onShotFired;
    static inline StaticEvent<Ref<Weapon>> onWeaponCreated;   ///< each one, before its start
    static inline StaticEvent<Ref<Weapon>> onWeaponSwitched;  ///< after a switch
    static void ShotFired() { onShotFired.Raise(); }

    /// A weapon for exactly one round.
    static inline PerRun<Ref<WeaponCustomization>> singleGameWeapon;
    // How the player aims.
    static constexpr float defaultSensitivity = 2, distanceToCenterMultiplier = 8;
    static constexpr float rotationSpeed = 500;  ///< at most so many degrees a second
    static inline PerRun<float> sensitivity = 2.0f;
    static inline PerRun<bool> invertedControls = false;

    virtual Ref<Weapon> ActiveWeapon() const { return activeWeapon; }
    Ref<WeaponCustomization> ActiveWeaponCustomization() const { return activeWeaponCustomization; }
    /// The one to which the round returns after a power-up.
    Ref<WeaponCustomization> DefaultWeaponCustomization() const { return defaultWeaponCustomization; }
    /// Of that one, at its present level; null before the first weapon.
    const WeaponStats* CurrentLevelWeaponStats() const;

    int ChargeInWaiting = 0;  ///< of the ability, while no weapon holds it

    /// Whether the player has switched a weapon's ability on, as he may in the playground.
    virtual bool IsAbilityEnabled(Ref<Weapon>) const { return false; }
    static inline StaticEvent<> OnWeaponAbilityToggled;  ///< of a weapon that is out

    /// Once the active weapon has finished its shot.
    virtual void WillSwitchWeapon(Ref<WeaponCustomization> weapon);
    void SwitchToDefault() { WillSwitchWeapon(defaultWeaponCustomization); }
    void ForceWeapon(Ref<WeaponCustomization> weapon) { forcedWeapon = weapon; }
    /// A copy beside the active weapon that the manager doesn't know.
    void SpawnMirroredWeapon(Ref<WeaponCustomization> weapon, Vec2 position,
                             std::function<void(Ref<Object>)> onSpawned);
    /// The weapon has rolled out.
    virtual void OnRemoveWeaponCompleted(Ref<Object> weapon);

    Vec2 WeaponOriginPoint() const { return weaponOriginPoint; }
    void SetWeaponOriginPoint(Vec2 point);
    void SwitchOrentation();

protected:
    void OnStarted() override;
    void OnDisposed() override;
    virtual void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);
    void SetActiveWeaponCustomization(Ref<WeaponCustomization> weapon);

private:
    void SpawnDefaultWeapon();
    Ref<WeaponCustomization> ChooseFirstWeapon();
    void SwitchWeapon();
    void CreateWeaponFromAsset(Ref<WeaponCustomization> weapon, std::function<void()> onInstantiated);
    void OnWeaponInstantiated(Ref<WeaponCustomization> weapon, Ref<Object> instance);

    Ref<WeaponCustomization> testWeapon;
    float initialSpawnDelay = 0;
    EDITOR_FIELDS(WeaponManager, Singleton<WeaponManager>, testWeapon, initialSpawnDelay)

    Ref<WeaponCustomization> forcedWeapon, activeWeaponCustomization, defaultWeaponCustomization;
    Ref<Weapon> activeWeapon;
    Vec2 weaponOriginPoint;
    Ref<WeaponCustomization> nextWeapon;  // waits for the first one, or for the end of a shot
    WeaponLoadManager::SpawnRequest pendingSpawn;
};

}  // namespace Zandrel
