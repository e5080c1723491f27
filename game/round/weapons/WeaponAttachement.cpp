#include "engine/Physics.h"
#include "engine/Sprites.h"
#include "game/foundation/effects/DropshadowSettings.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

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
COMPONENT(WeaponAttachement);

class Flashlight : public WeaponAttachement {
    void Show(bool on) override { lightSource->SetActive(on); }

    Ref<Object> lightSource;
    EDITOR_FIELDS(Flashlight, WeaponAttachement, lightSource)
};
COMPONENT(Flashlight);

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
COMPONENT(Laserpointer);

namespace {
constexpr float kSwitchVolume = 0.25f;
}  // namespace

void WeaponAttachement::OnCreated() {
    weapon = object->FindInParents<Weapon>();
    weapon->onShotFired.Add(For(this, [this] { Switch(false); }));
    weapon->onRemoveWeapon.Add(For(this, [this] { Switch(false); }));
}

void WeaponAttachement::OnFrame() {
    if (!on && weapon->InputHandler()->Dragging() && weapon->Active() && weapon->CanShoot()) Switch(true);
}

void WeaponAttachement::Switch(bool to) {
    if (std::exchange(on, to) != to) Show(to);
}

// --- the pointer

void Laserpointer::OnCreated() {
    WeaponAttachement::OnCreated();
    Ref<Object> shadow = World::Create("Dropshadow", object);
    shadow->SetLayer(DropshadowSettings::Layer);
    lineShadow = shadow->Add<Line>();
    lineShadow->width = lineRenderer->width;
    lineShadow->colour = DropshadowSettings::Black.WithAlpha(lineRenderer->colour.a / 2);
}

void Laserpointer::Show(bool on) {
    if (on) {
        Sounds()->PlayAudioClip(laserSound, kSwitchVolume);
        laserLength = 0;
        points->PlayParticles();
    } else {
        lineRenderer->points = lineShadow->points = {};
        points->StopParticles();
        points->ClearParticles();
    }
}

void Laserpointer::OnFrame() {
    WeaponAttachement::OnFrame();
    if (!IsOn()) return;
    Vec2 from = object->Position(), direction = GetWeapon()->ShotPoint()->Right();
    laserLength = std::min(maxLaserDistance, laserLength + laserSpeed * Clock::Delta());
    if (Physics::Hit hit = Physics::FirstOnRay(from, direction); hit.collider) {
        laserLength = std::min(laserLength, (hit.point - from).Length());
    }
    PlaceBeam(from, from + direction * laserLength);
}

void Laserpointer::PlaceBeam(Vec2 from, Vec2 to) {
    Vec2 offset = DropshadowSettings::OFFSET * offsetMultiplier;
    lineRenderer->points = {from, to};
    lineShadow->points = {from + offset, to + offset};
    startPoint->object->SetPosition(from);
    endPoint->object->SetPosition(to);
    startPointShadow->object->SetPosition(from + offset);
    endPointShadow->object->SetPosition(to + offset);
}

}  // namespace Zandrel
