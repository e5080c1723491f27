#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

/// A rainbow that never ends while the round goes on; the player only turns it. Evolved, it is broad.
class NyanCat : public RayWeapon {
public:
    void RegisterAllInputs() override { RegisterRotation(); }
    void DeregisterAllInputs() override { DeregisterRotation(); }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void ShowRunning(bool on) override;
    void ShootRaycast() override;
    void OnFormChanged() override;
    float ShakeMagnitude() const override { return 0.01f; }

private:
    void ShowBeam();

    Ref<ParticleEffect> rainbowTrail, rainbowLaser, rainbowMuzzleFlash;
    float originalBeamLength = 0, sandboxBeamLength = 0;
    float beamWidth = 1;  // when it is evolved
    EDITOR_FIELDS(NyanCat, RayWeapon, rainbowTrail, rainbowLaser, rainbowMuzzleFlash, originalBeamLength,
                  sandboxBeamLength, beamWidth)

    Routine startLaserRoutine;
};
COMPONENT(NyanCat);

namespace {
constexpr float kLightDelay = 0.25f;
constexpr float kCastLength = 0.5f;
}  // namespace

void NyanCat::OnCreated() {
    RayWeapon::OnCreated();
    ShowBeam();
}

void NyanCat::OnFrame() {
    if (Active()) StartRunning();
    RayWeapon::OnFrame();
}

void NyanCat::ShowRunning(bool on) {
    startLaserRoutine.Stop();
    if (on) {
        startLaserRoutine = ExtensionMethods::CallAfterDelay(
            this,
            [this] {
                for (auto& each : {rainbowTrail, rainbowLaser, rainbowMuzzleFlash}) each->PlayParticles();
            },
            kLightDelay);
    } else {
        for (auto& each : {rainbowTrail, rainbowLaser, rainbowMuzzleFlash}) each->StopParticles();
    }
}

void NyanCat::ShootRaycast() {
    Vec2 from = ShotPoint()->Position(), direction = ShotPoint()->Right();
    HitBoxes(HasEvolved() ? Physics::BoxCast(from, {kCastLength, beamWidth}, direction)
                          : Physics::Ray(from, direction));
}

// --- its stronger form

void NyanCat::ShowBeam() {
    bool sandbox = GameManager::IsInSandbox();
    rainbowLaser->StretchToBeam(sandbox ? sandboxBeamLength : originalBeamLength, HasEvolved() ? beamWidth : 1);
    if (rainbowLaser->IsPlaying()) rainbowLaser->RestartParticles();
}

void NyanCat::OnFormChanged() {
    RayWeapon::OnFormChanged();
    ShowBeam();
}

}  // namespace Zandrel
