#include "game/round/weapons/guns/Minigun.h"

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/CameraShake.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/PowerupEvolution.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(Minigun);
COMPONENT(MinigunAnimator);

namespace {
constexpr float kShake = 0.025f;
}  // namespace

void MinigunAnimator::OnStartupCompleted() { object->FindInParents<Minigun>()->OnStartupCompleted(); }

// --- whirling up and firing

void Minigun::StartRunning() {
    if (std::exchange(isRunning, true)) return;
    GetAnimator()->SetBool("running", true);
    onStartRunning.Raise();
}

void Minigun::OnStartupCompleted() {
    if (!isRunning || std::exchange(shooting, true)) return;
    CameraShake::Instance()->StartInfiniteShake(kShake);
    effect->PlayParticles();
    onShooting.Raise();
}

void Minigun::StopRunning() {
    if (!std::exchange(isRunning, false)) return;
    onStopRunning.Raise();
    GetAnimator()->SetBool("running", false);
    if (!std::exchange(shooting, false)) return;
    if (CameraShake::Instance()) CameraShake::Instance()->StopShake();
    effect->StopParticles();
}

void Minigun::OnFrame() {
    if (!Active()) {
        StopRunning();
    } else if (shooting && CanShoot()) {
        FireShot();
    }
}

void Minigun::WillShoot() {
    WeaponDefault::WillShoot();
    nextShotPosition.y += Random::Float(shotPointOffset);
    nextShotDirection.y += Random::Float(directionOffset);
}

Ref<Bullet> Minigun::CreateBullet() {
    Ref<Bullet> bullet = WeaponDefault::CreateBullet();
    bullet->DontResetComboOnMiss();
    return bullet;
}

void Minigun::SetRotation(float angle) { WeaponDefault::SetRotation(isMirroredCopy ? 180 - angle : angle); }

// --- the twin

void Minigun::OnFormChanged() {
    SpawnerBoost::OnFormChanged();
    MakeRoomInSandbox();
    if (HasEvolved()) return SpawnMirroredMinigun();
    if (mirroredMinigun) Destroy(mirroredMinigun);
}

void Minigun::MakeRoomInSandbox() {
    if (!GameManager::IsInSandbox()) return;
    Ref<GameSceneSettingsManager> settings = GameSceneSettingsManager::Instance();
    settings->OnMinigunEvolutionChanged(HasEvolved());
    settings->ChangeGameSceneSettingsRuntime(static_cast<int>(BoxSpawnManager::Instance()->Spawner().size()));
}

void Minigun::SpawnMirroredMinigun() {
    if (GameManager::IsInSandbox()) return SpawnTwin(TwinPlace());
    const auto& places = GameSceneSettingsManager::Instance()->MainGameSceneSettings()->TwoWeaponOriginPositions();
    auto place = [&](size_t i) {
        bool right = GameManager::orientation == GameManager::Orientation::Right;
        return right ? Vec2{-places.at(i).Point().x, 0} : places.at(i).Point();
    };
    WeaponManager::Instance()->SetWeaponOriginPoint(place(0));
    SpawnTwin(place(1));
}

void Minigun::SpawnTwin(Vec2 place) {
    WeaponManager::Instance()->SpawnMirroredWeapon(
        GetWeaponCustomization(), place, [main = Ref<Minigun>(this)](Ref<Object> twin) {
            if (!main || !main->HasEvolved()) return Destroy(twin);  // it came too late
            main->mirroredMinigun = twin;
            main->Twin()->BecomeMirroredCopy(main->RotateOnAim()->Angle());
            main->Twin()->SetAutoFireEnabled(main->AutoFireEnabled());
            main->Twin()->SetLockRotationEnabled(main->LockRotationEnabled());
            if (GameManager::IsInSandbox()) main->Twin()->SetPlaygroundMode();
        });
}

void Minigun::UpdateOriginPosition(Vec2 position) {
    WeaponDefault::UpdateOriginPosition(position);
    if (mirroredMinigun) mirroredMinigun->SetPosition(TwinPlace());
}

void Minigun::RefreshOrientation() {
    WeaponDefault::RefreshOrientation();
    if (Twin()) Twin()->RefreshOrientation();
}

void Minigun::SetAutoFireEnabled(bool enabled) {
    WeaponDefault::SetAutoFireEnabled(enabled);
    if (Twin()) Twin()->SetAutoFireEnabled(enabled);
}
void Minigun::SetLockRotationEnabled(bool enabled) {
    WeaponDefault::SetLockRotationEnabled(enabled);
    if (Twin()) Twin()->SetLockRotationEnabled(enabled);
}

void Minigun::BecomeMirroredCopy(float aimOfTheOther) {
    isMirroredCopy = true;
    weaponAnimator->SetScale({weaponAnimator->Scale().x, -weaponAnimator->Scale().y});
    RotateOnAim()->SetAngle(180 - aimOfTheOther);
    object->Find<PowerupMinigun>()->SetEnabled(false);
    object->Find<PowerupEvolution>()->SetEnabled(false);
    Destroy(BulletInterface());  // one bar is enough
}

void Minigun::RemoveWeapon() {
    Revert();
    StopRunning();
    WeaponDefault::RemoveWeapon();
}

void Minigun::OnDisposed() {
    Revert();
    StopRunning();
    WeaponDefault::OnDisposed();
}

}  // namespace Zandrel
