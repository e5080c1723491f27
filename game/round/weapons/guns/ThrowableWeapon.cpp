#include "game/round/weapons/guns/ThrowableWeapon.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(ThrowableWeapon);

namespace {
constexpr float kNextInHandSeconds = 0.1f;
}  // namespace

void ThrowableWeapon::OnStarted() {
    WeaponDefault::OnStarted();
    onStartAim.Add(For(this, [this] { GetAnimator()->SetBool("aiming", true); }));
    onStopAim.Add(For(this, [this] { GetAnimator()->SetBool("aiming", false); }));
}

void ThrowableWeapon::FireShot() {
    WeaponDefault::FireShot();
    auto takeNext = [this] {
        if (InputHandler()->IsAiming()) GetAnimator()->SetBool("aiming", true);
    };
    ExtensionMethods::CallAfterDelay(this, takeNext, kNextInHandSeconds);
}

Ref<Bullet> ThrowableWeapon::CreateBullet(Vec2 direction) {
    Ref<Object> hand = GetAnimator()->object;
    Ref<Bullet> bullet = TakeBullet(DefaultBulletTemplate(), hand->Position(), hand->Angle());
    bullet->SetSourceWeapon(this);
    Ref<Body> body = bullet->object->Find<Body>();
    body->Push(direction.Normalized() * force);
    body->Turn(GameManager::Side() * torque);
    return bullet;
}

}  // namespace Zandrel
