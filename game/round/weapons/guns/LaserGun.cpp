#include "game/round/weapons/guns/LaserGun.h"

#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

COMPONENT(LaserGun);

void LaserGun::FireShot() {
    LaserGunBase::FireShot();
    Ref<LaserParticleBullet> beam = TakeBeam(ShotPoint());
    beam->remainingRicochets = hasEvolved ? ricochets : 0;
    if (GameManager::ActiveGamemode == Gamemode::Sandbox) {
        beam->SetLaserLength(sandboxLaserLength);
        beam->SetBigParticlesSettings(sandboxBigParticlesDuration, sandboxBigParticlesLifetime,
                                      sandboxBigParticlesBurstCycles);
    } else {
        beam->SetLaserLength(originalLaserLength);
        beam->SetBigParticlesSettings(originalBigParticlesDuration, originalBigParticlesLifetime,
                                      originalBigParticlesBurstCycles);
    }
    ShootBeam(beam, ShotPoint());
}

}  // namespace Zandrel
