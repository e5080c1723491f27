#pragma once

#include "engine/Physics.h"
#include "game/round/weapons/ExpireInterface.h"
#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

/// A power-up that works for as long as the player holds it instead of firing shots; only then its time runs. Evolved,
/// it brings more boxes.
class ContinuousWeapon : public Weapon, public SpawnerBoost, public IWeaponExpireable {
public:
    Event<> onStartRunning, onStopRunning;
    bool CanExpire() const override { return running; }
    void RemoveWeapon() override;

protected:
    void OnCreated() override;
    void OnDisposed() override;
    void OnFrame() override;
    bool WorksWhileHeld() const override { return true; }
    void StartRunning() override;
    void StopRunning() override;

    /// Each frame while the weapon is active and runs.
    virtual void Run() {}
    virtual void ShowRunning(bool on) = 0;
    virtual float ShakeMagnitude() const { return 0.025f; }

private:
    EDITOR_FIELDS(ContinuousWeapon, Weapon, boxSpawnersToAdd)

    bool running = false;
};

/// One that finds its boxes by rays. A box in its way is hit again and again until it is gone.
class RayWeapon : public ContinuousWeapon, public IBullet {
public:
    float GetBulletSpeed() const override { return 10000; }
    void BoxCollision(Ref<Box>) override {}
    Ref<Object> Transform() override { return object; }

protected:
    void Run() override;
    virtual void ShootRaycast() = 0;
    void HitBoxes(const std::vector<Physics::Hit>& hits);

private:
    float raycastInterval = 0;
    EDITOR_FIELDS(RayWeapon, ContinuousWeapon, raycastInterval)
    float intervalCounter = 0;
};

}  // namespace Zandrel
