#include "game/round/weapons/Bullet.h"

namespace Zandrel {

/// Hits one box, then flies on as a shade; a piercing one hits them all.
class GhostBullet : public Bullet {
public:
    void BoxCollision(Ref<Box> box) override {
        if (!IsPiercing()) BecomeShade();
        Bullet::BoxCollision(box);
    }

protected:
    void OnPhysicsStep() override {
        if (std::exchange(needsVelocityCapture, false)) startVelocity = rb2D->Velocity();
    }
    bool ShouldRemoveOnBoxCollision() const override { return false; }
    void ResetBullet() override {
        Bullet::ResetBullet();
        boxCollider2D->SetEnabled(true);
        object->SetTint({});
        needsVelocityCapture = true;
    }

private:
    void BecomeShade() {
        boxCollider2D->SetEnabled(false);
        rb2D->SetVelocity(startVelocity);
        object->SetTint(Colour().WithAlpha(ghostAlphaValue));
    }

    float ghostAlphaValue = 0.4f;
    Ref<Body> rb2D;
    Ref<Collider> boxCollider2D;
    EDITOR_FIELDS(GhostBullet, Bullet, ghostAlphaValue, rb2D, boxCollider2D)

    Vec2 startVelocity;
    bool needsVelocityCapture = true;
};
COMPONENT(GhostBullet);

}  // namespace Zandrel
