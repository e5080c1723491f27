#include "game/round/weapons/guns/OIIACatRotationAnimation.h"

namespace Zandrel {

COMPONENT(OIIACatRotationAnimation);

namespace {
struct Spin {
    float speed, pitch;
};
constexpr Spin kSpins[] = {{0.3f, 1}, {0.52f, 1.15f}, {0.65f, 1.4f}};  // by mode
}  // namespace

void OIIACatRotationAnimation::StartSpinning(Mode mode, bool playSound) {
    tune.Stop();
    const Spin& spin = kSpins[static_cast<size_t>(mode)];
    animator->speed = spin.speed;
    animator->SetBool("spinning", true);
    if (playSound) tune.Start(catSound, catSoundVolume, spin.pitch);
}

void OIIACatRotationAnimation::StopSpinning() {
    tune.Stop();
    animator->speed = 1;
    animator->SetBool("spinning", false);
}

}  // namespace Zandrel
