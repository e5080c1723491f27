#pragma once

#include "game/round/weapons/Bullet.h"

namespace Zandrel {

class ScreenEdgeClamper;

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

/// Hits one box, then flies on as a shade; a piercing one hits them all.
class GhostBullet : public Bullet {
public:
    void BoxCollision(Ref<Box> box) override;
    void ResetBullet() override;

protected:
    void OnPhysicsStep() override;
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

}  // namespace Zandrel
