#include "game/round/weapons/guns/PaintballGun.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

COMPONENT(PaintballGun);

void PaintballGun::OnStarted() {
    WeaponDefault::OnStarted();
    templateIndex = static_cast<size_t>(Random::Int(0, static_cast<int>(bulletTemplates.size()) - 1));
    activeMuzzleFlashes.resize(bulletTemplates.size());
    if (bulletTemplates.size() != muzzleFlashTemplates.size()) {
        CLogger::LogError("[Paintball Gun]: Bullets doesn't match muzzle templates!!!");
    }
    if (bulletTemplates.size() != alternativeBulletTemplates.size()) {
        CLogger::LogError("[Paintball Gun]: Bullets.Length don't match with alternativeBulletTemplates.Length!!!");
    }
}

void PaintballGun::FireShot() {
    bulletToUse = bulletTemplatesToUse->at(templateIndex);
    WeaponDefault::FireShot();
    PlayFlash();
    templateIndex = (templateIndex + 1) % bulletTemplates.size();
}

void PaintballGun::PlayFlash() {
    Ref<ParticleEffect>& flash = activeMuzzleFlashes[templateIndex];
    if (!flash) {
        flash = Instantiate(muzzleFlashTemplates.at(templateIndex), MuzzlePoint());
        for (Ref<Particles> system : flash->ParticleSystems()) system->colours = {flashStartColors.at(templateIndex)};
    }
    flash->RestartParticles();
}

void PaintballGun::RemoveWeapon() {
    WeaponDefault::RemoveWeapon();
    for (Ref<ParticleEffect> flash : activeMuzzleFlashes) {
        if (flash) Destroy(flash->object);
    }
}

}  // namespace Zandrel
