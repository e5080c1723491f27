#include "game/round/weapons/guns/BananaCat.h"

#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/abilities/ThrowingAbilities.h"

namespace Zandrel {

COMPONENT(BananaCat);

namespace {
constexpr float kCryingVolume = 0.3f;
}  // namespace

void BananaCat::OnCreated() {
    WeaponDefault::OnCreated();
    BulletRainAbility::OnBulletRainActivated.Add(For(this, [this](Ref<Weapon>) { isBulletRainActive = true; }));
    BulletRainAbility::OnBulletRainDeactivated.Add(For(this, [this](Ref<Weapon>) { isBulletRainActive = false; }));
}

void BananaCat::OnFrame() {
    bool cries = isBulletRainActive || AutoFireEnabled() || InputHandler()->IsAiming();
    GetAnimator()->SetBool("aiming", cries);
    if (cries != crying.IsRunning()) cries ? crying.Start(cryingSound, kCryingVolume) : crying.Stop();
    crying.FollowPause();
}

}  // namespace Zandrel
