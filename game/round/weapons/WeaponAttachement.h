#pragma once

#include "engine/Sprites.h"
#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

class Weapon;

/// Something on a weapon that helps to aim: it is on from the moment when the player could shoot until he does.
class WeaponAttachement : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;
    virtual void Show(bool on) = 0;
    bool IsOn() const { return on; }
    Ref<Weapon> GetWeapon() const { return weapon; }

private:
    void Switch(bool to);
    EDITOR_FIELDS(WeaponAttachement, Component)
    Ref<Weapon> weapon;
    bool on = false;
};

class Flashlight : public WeaponAttachement {
    void Show(bool on) override { lightSource->SetActive(on); }

    Ref<Object> lightSource;
    EDITOR_FIELDS(Flashlight, WeaponAttachement, lightSource)
};

/// A thin beam that grows until it meets a box.
class Laserpointer : public WeaponAttachement {
protected:
    void OnCreated() override;
    void OnFrame() override;
    void Show(bool on) override;

private:
    void PlaceBeam(Vec2 from, Vec2 to);

    Ref<Line> lineRenderer;
    Ref<ParticleEffect> points;
    Ref<Particles> startPoint, endPoint, startPointShadow, endPointShadow;
    float laserSpeed = 0;  // units a second
    float maxLaserDistance = 0;
    float offsetMultiplier = 1;  // of the shadows
    Ref<Sound> laserSound;
    EDITOR_FIELDS(Laserpointer, WeaponAttachement, lineRenderer, points, startPoint, endPoint, startPointShadow,
                  endPointShadow, laserSpeed, maxLaserDistance, offsetMultiplier, laserSound)

    float laserLength = 0;
    Ref<Line> lineShadow;
};

}  // namespace Zandrel
