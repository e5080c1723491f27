#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Each shot has the next colour. All lists go by colour.
class PaintballGun : public WeaponDefault {
public:
    void UseAlternativeBullet() override { bulletTemplatesToUse = &alternativeBulletTemplates; }
    void UseNormalBullet() override { bulletTemplatesToUse = &bulletTemplates; }
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void FireShot() override;

private:
    void PlayFlash();

    std::vector<Ref<Bullet>> bulletTemplates, alternativeBulletTemplates;
    std::vector<Ref<ParticleEffect>> muzzleFlashTemplates;
    std::vector<Colour> flashStartColors;
    EDITOR_FIELDS(PaintballGun, WeaponDefault, bulletTemplates, alternativeBulletTemplates, muzzleFlashTemplates,
                  flashStartColors)

    size_t templateIndex = 0;
    const std::vector<Ref<Bullet>>* bulletTemplatesToUse = &bulletTemplates;
    std::vector<Ref<ParticleEffect>> activeMuzzleFlashes;  // made when they are first needed
};

}  // namespace Zandrel
