#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/guns/LaserGunBase.h"
#include "game/round/weapons/guns/LaserParticleBullet.h"

namespace Zandrel {

/// Evolved, its beam comes back from the edges of the picture.
class LaserGun : public LaserGunBase, public IEvolvable {
public:
    float GetBulletSpeed() const override { return 10000; }

protected:
    void FireShot() override {
        LaserGunBase::FireShot();
        Ref<LaserParticleBullet> beam = TakeBeam(ShotPoint());
        beam->remainingRicochets = HasEvolved() ? ricochets : 0;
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

private:
    int ricochets = 0;
    float originalLaserLength = 0, sandboxLaserLength = 0;
    float originalBigParticlesDuration = 0.25f, sandboxBigParticlesDuration = 0;
    float originalBigParticlesLifetime = 0.15f, sandboxBigParticlesLifetime = 0;
    int originalBigParticlesBurstCycles = 1, sandboxBigParticlesBurstCycles = 1;
    EDITOR_FIELDS(LaserGun, LaserGunBase, ricochets, originalLaserLength, sandboxLaserLength,
                  originalBigParticlesDuration, sandboxBigParticlesDuration, originalBigParticlesLifetime,
                  sandboxBigParticlesLifetime, originalBigParticlesBurstCycles, sandboxBigParticlesBurstCycles)
};
COMPONENT(LaserGun);

}  // namespace Zandrel
