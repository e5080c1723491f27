#include "game/foundation/CLogger.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Each shot has the next colour. All lists go by colour.
class PaintballGun : public WeaponDefault {
public:
    void UseAlternativeBullet() override { bulletTemplatesToUse = &alternativeBulletTemplates; }
    void UseNormalBullet() override { bulletTemplatesToUse = &bulletTemplates; }
    void RemoveWeapon() override {
        WeaponDefault::RemoveWeapon();
        for (Ref<ParticleEffect> flash : activeMuzzleFlashes) {
            if (flash) Destroy(flash->object);
        }
    }

protected:
    void OnStarted() override {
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
    void FireShot() override {
        bulletToUse = bulletTemplatesToUse->at(templateIndex);
        WeaponDefault::FireShot();
        PlayFlash();
        templateIndex = (templateIndex + 1) % bulletTemplates.size();
    }

private:
    void PlayFlash() {
        Ref<ParticleEffect>& flash = activeMuzzleFlashes[templateIndex];
        if (!flash) {
            flash = Instantiate(muzzleFlashTemplates.at(templateIndex), MuzzlePoint());
            for (Ref<Particles> system : flash->ParticleSystems()) {
                system->colours = {flashStartColors.at(templateIndex)};
                system->colourOverLife = flashColorOverLifetimes.at(templateIndex);
            }
        }
        flash->RestartParticles();
    }

    std::vector<Ref<Bullet>> bulletTemplates, alternativeBulletTemplates;
    std::vector<Ref<ParticleEffect>> muzzleFlashTemplates;
    std::vector<Colour> flashStartColors;
    std::vector<std::vector<Colour>> flashColorOverLifetimes;
    EDITOR_FIELDS(PaintballGun, WeaponDefault, bulletTemplates, alternativeBulletTemplates, muzzleFlashTemplates,
                  flashStartColors, flashColorOverLifetimes)

    size_t templateIndex = 0;
    const std::vector<Ref<Bullet>>* bulletTemplatesToUse = &bulletTemplates;
    std::vector<Ref<ParticleEffect>> activeMuzzleFlashes;  // made when they are first needed
};
COMPONENT(PaintballGun);

}  // namespace Zandrel
