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

}  // namespace Zandrel
