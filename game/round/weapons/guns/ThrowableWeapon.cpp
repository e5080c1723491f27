#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

namespace {
constexpr float kNextInHandSeconds = 0.1f;
}  // namespace

/// What it holds is what it throws, from where its picture is and spinning.
class ThrowableWeapon : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Object> hand = GetAnimator()->object;
        Ref<Bullet> bullet = TakeBullet(DefaultBulletTemplate(), hand->Position(), hand->Angle());
        bullet->SetSourceWeapon(this);
        Ref<Body> body = bullet->object->Find<Body>();
        body->Push(direction.Normalized() * force);
        body->Turn(GameManager::Side() * torque);
        return bullet;
    }

protected:
    void FireShot() override {
        WeaponDefault::FireShot();
        GetAnimator()->SetBool("aiming", false);
        auto takeNext = [this] {
            if (InputHandler()->IsAiming()) GetAnimator()->SetBool("aiming", true);
        };
        ExtensionMethods::CallAfterDelay(this, takeNext, kNextInHandSeconds);
    }

private:
    float torque = 0;
    EDITOR_FIELDS(ThrowableWeapon, WeaponDefault, torque)
};
COMPONENT(ThrowableWeapon);

}  // namespace Zandrel
