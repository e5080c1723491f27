#include "game/round/weapons/BulletRicochet.h"

#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

COMPONENT(BulletRicochet);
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
