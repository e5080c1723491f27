#pragma once

#include "game/round/weapons/ExpireInterface.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Whirls up while the player aims, then fires as long as he does. Evolved, it has a twin on the other side that aims
/// with it.
class Minigun : public WeaponDefault, public SpawnerBoost, public IWeaponExpireable {
public:
    Event<> onStartRunning, onShooting, onStopRunning;
    bool Shooting() const { return shooting; }
    bool CanExpire() const override { return shooting; }
    void OnStartupCompleted();  ///< it has whirled up

    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet() override;
    void RemoveWeapon() override;
    void UpdateOriginPosition(Vec2 position) override;
    void RefreshOrientation() override;
    void SetAutoFireEnabled(bool enabled) override;
    void SetLockRotationEnabled(bool enabled) override;

protected:
    void OnFrame() override;
    bool WorksWhileHeld() const override { return true; }
    void StartRunning() override;
    void StopRunning() override;
    void OnDisposed() override;
    void OnFormChanged() override;
    void SetRotation(float angle) override;
    void WillShoot() override;
    void TriggerShotEffects() override {}  // it trembles all the time

private:
    void SpawnMirroredMinigun();
    void SpawnTwin(Vec2 place);
    Ref<Minigun> Twin() const { return mirroredMinigun ? mirroredMinigun->Find<Minigun>() : Ref<Minigun>(); }
    void MakeRoomInSandbox();
    /// In the playground: on the other side of the stall.
    Vec2 TwinPlace() const { return {-object->Position().x, object->Position().y}; }
    void BecomeMirroredCopy(float aimOfTheOther);

    MinMaxFloat shotPointOffset, directionOffset;  // up and down; of the direction for a way of one unit
    Ref<Object> weaponAnimator;
    Ref<ParticleEffect> effect;  // while it fires
    EDITOR_FIELDS(Minigun, WeaponDefault, shotPointOffset, directionOffset, weaponAnimator, effect, boxSpawnersToAdd)

    bool isRunning = false, shooting = false;
    bool isMirroredCopy = false;
    Ref<Object> mirroredMinigun;
};

/// Hears the animation of a minigun.
class MinigunAnimator : public WeaponAnimator {
public:
    void OnStartupCompleted();

private:
    EDITOR_FIELDS(MinigunAnimator, WeaponAnimator)
    OPERATIONS(OnStartupCompleted)
};

}  // namespace Zandrel
