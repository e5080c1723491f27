#include "game/weapons/BananaCat.h"

#include "game/foundation/AudioManager.h"
#include "game/weapons/ThrowingAbilities.h"
#include "game/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(BananaCat);

namespace {
constexpr float kCryingVolume = 0.3f;
}  // namespace

void BananaCat::OnCreated() {
    WeaponDefault::OnCreated();
    BulletRainAbility::OnBulletRainActivated.Add(For(this, [this](Ref<Weapon>) { OnBulletRain(true); }));
    BulletRainAbility::OnBulletRainDeactivated.Add(For(this, [this](Ref<Weapon>) { OnBulletRain(false); }));
}

void BananaCat::OnDisposed() {
    WeaponDefault::OnDisposed();
    if (Sounds()) Sounds()->TryRemove(cryingHandle);
}

void BananaCat::OnBulletRain(bool active) {
    isBulletRainActive = active;
    active ? StartCrying() : StopCrying();
}

void BananaCat::StartAim() {
    WeaponDefault::StartAim();
    StartCrying();
}

void BananaCat::ResetAimWithoutShot() {
    WeaponDefault::ResetAimWithoutShot();
    StopCrying();
}

void BananaCat::StartAutoFire() {
    StartCrying();
    WeaponDefault::StartAutoFire();
}

void BananaCat::StartCrying() {
    GetAnimator()->SetBool("aiming", true);
    if (!cryingHandle.IsValid()) cryingHandle = Sounds()->LoopAudioClip(cryingSound, kCryingVolume);
}

void BananaCat::StopCrying() {
    if (isBulletRainActive || AutoFireEnabled() || InputHandler()->IsAiming()) return;
    GetAnimator()->SetBool("aiming", false);
    cryingHandle = Sounds()->RemoveAndInvalidate(cryingHandle);
}

}  // namespace Zandrel
