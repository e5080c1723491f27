#include "game/round/weapons/guns/NyanCat.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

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
    bool sandbox = GameManager::ActiveGamemode == Gamemode::Sandbox;
    rainbowLaser->StretchToBeam(sandbox ? sandboxBeamLength : originalBeamLength, HasEvolved() ? beamWidth : 1);
    if (rainbowLaser->IsPlaying()) rainbowLaser->RestartParticles();
}

void NyanCat::Evolve() {
    RayWeapon::Evolve();
    ShowBeam();
}

void NyanCat::Revert() {
    if (!HasEvolved()) return;
    RayWeapon::Revert();
    ShowBeam();
}

}  // namespace Zandrel
