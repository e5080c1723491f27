#include "game/round/weapons/ContinuousWeapon.h"

#include "game/round/CameraShake.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(ContinuousWeapon);
COMPONENT(RayWeapon);

void ContinuousWeapon::OnCreated() {
    Weapon::OnCreated();
    GameManager::onGameOver.Add(this, &ContinuousWeapon::StopRunning);
    GameManager::onGamePause.Add(this, &ContinuousWeapon::StopRunning);
}

void ContinuousWeapon::OnDisposed() {
    StopRunning();
    Weapon::OnDisposed();
}

void ContinuousWeapon::RemoveWeapon() {
    StopRunning();
    Weapon::RemoveWeapon();
}

// --- running

void ContinuousWeapon::StartRunning() {
    if (std::exchange(running, true)) return;
    ShowRunning(true);
    CameraShake::Instance()->StartInfiniteShake(ShakeMagnitude());
    onStartRunning.Raise();
}

void ContinuousWeapon::StopRunning() {
    if (!std::exchange(running, false)) return;
    ShowRunning(false);
    if (CameraShake::Instance()) CameraShake::Instance()->StopShake();
    onStopRunning.Raise();
}

void ContinuousWeapon::OnFrame() {
    if (!running) return;
    Active() ? Run() : StopRunning();
}

// --- rays

void RayWeapon::Run() {
    intervalCounter += Clock::Delta();
    if (intervalCounter < raycastInterval) return;
    intervalCounter = 0;
    ShootRaycast();
}

void RayWeapon::HitBoxes(const std::vector<Physics::Hit>& hits) {
    for (const Physics::Hit& hit : hits) {
        if (!hit.collider) continue;
        if (Ref<Box> box = hit.collider->object->Find<Box>()) box->OnProjectileCollided(Ref<IBullet>(this));
    }
}

}  // namespace Zandrel
