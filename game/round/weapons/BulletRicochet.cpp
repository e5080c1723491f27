#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

/// Flies through all boxes and comes back from the edges of the picture, a few times.
class BulletRicochet : public Bullet {
public:
    void BoxCollision(Ref<Box> box) override;

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    void OnFrame() override;

private:
    void OnHitScreenEdge();

    Ref<ScreenEdgeClamper> edgeDetector;
    Ref<Body> rb2d;
    int numberOfRicochets = 0;
    EDITOR_FIELDS(BulletRicochet, Bullet, edgeDetector, rb2d, numberOfRicochets)

    int remainingRicochets = 0;
    double edgeDetectorEnableTime = 0;  // not before it has left the barrel
};
COMPONENT(BulletRicochet);

/// Hits one box, then flies on as a shade; a piercing one hits them all.
class GhostBullet : public Bullet {
public:
    void BoxCollision(Ref<Box> box) override;

protected:
    void OnPhysicsStep() override;
    void ResetBullet() override;
    bool ShouldRemoveOnBoxCollision() const override { return false; }

private:
    void BecomeShade();

    float ghostAlphaValue = 0.4f;
    Ref<Body> rb2D;
    Ref<Collider> boxCollider2D;
    EDITOR_FIELDS(GhostBullet, Bullet, ghostAlphaValue, rb2D, boxCollider2D)

    Vec2 startVelocity;
    bool needsVelocityCapture = true;
};
COMPONENT(GhostBullet);

namespace {
constexpr double kFreeSeconds = 0.05;
}  // namespace

void BulletRicochet::OnActivated() {
    remainingRicochets = numberOfRicochets;
    edgeDetector->SetEnabled(false);
    edgeDetector->OnHitScreenEdge.Add(this, &BulletRicochet::OnHitScreenEdge);
    SetPiercing(true);
    edgeDetectorEnableTime = Clock::Now() + kFreeSeconds;
}

void BulletRicochet::OnDeactivated() { edgeDetector->OnHitScreenEdge.Remove(this, &BulletRicochet::OnHitScreenEdge); }

void BulletRicochet::OnFrame() {
    if (remainingRicochets == 0) return Bullet::OnFrame();
    if (Clock::Now() >= edgeDetectorEnableTime) edgeDetector->SetEnabled(true);
}

void BulletRicochet::OnHitScreenEdge() {
    if (remainingRicochets > 0) {
        remainingRicochets--;
        rb2d->SetVelocity(edgeDetector->Reflect(rb2d->Velocity()));
    }
    if (remainingRicochets == 0) edgeDetector->SetEnabled(false);
}

/// No way around the black ones: they cost nothing.
void BulletRicochet::BoxCollision(Ref<Box> box) {
    MakeGameoverBoxKillable();
    Bullet::BoxCollision(box);
}

// --- a shade

void GhostBullet::OnPhysicsStep() {
    if (std::exchange(needsVelocityCapture, false)) startVelocity = rb2D->Velocity();
}

void GhostBullet::BoxCollision(Ref<Box> box) {
    if (!IsPiercing()) BecomeShade();
    Bullet::BoxCollision(box);
}

void GhostBullet::BecomeShade() {
    boxCollider2D->SetEnabled(false);
    rb2D->SetVelocity(startVelocity);
    object->SetTint(Colour().WithAlpha(ghostAlphaValue));
}

void GhostBullet::ResetBullet() {
    Bullet::ResetBullet();
    boxCollider2D->SetEnabled(true);
    object->SetTint({});
    needsVelocityCapture = true;
}

}  // namespace Zandrel
