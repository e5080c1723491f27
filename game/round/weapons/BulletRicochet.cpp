#include "game/round/weapons/BulletRicochet.h"

#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

COMPONENT(BulletRicochet);
COMPONENT(GhostBullet);

namespace {
constexpr double kFreeSeconds = 0.05;
constexpr float kTolerance = 0.01f;

/// The speed away from the edge that the extent touches.
float Bounced(float speed, float min, float max, float edge) {
    if (max >= edge - kTolerance) return -std::abs(speed);
    if (min <= kTolerance - edge) return std::abs(speed);
    return speed;
}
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
        Bounds bounds = edgeDetector->ObjectColliderBounds();
        Vec2 edge = edgeDetector->ScreenEdgePos(), speed = rb2d->Velocity();
        rb2d->SetVelocity({Bounced(speed.x, bounds.min.x, bounds.max.x, edge.x),
                           Bounced(speed.y, bounds.min.y, bounds.max.y, edge.y)});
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
    boxCollider2D->SetEnabled(false);
    rb2D->SetVelocity(startVelocity);
    object->SetTint(Colour().WithAlpha(ghostAlphaValue));
    Bullet::BoxCollision(box);
}

void GhostBullet::ResetBullet() {
    Bullet::ResetBullet();
    boxCollider2D->SetEnabled(true);
    object->SetTint({});
    needsVelocityCapture = true;
}

}  // namespace Zandrel
