#include "engine/Sprites.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

/// Lays on an arrow when the aim begins, and the next one soon after a shot while the player goes on aiming.
class BowBase : public Weapon {
public:
    bool CanShoot() const override { return Weapon::CanShoot() && activeArrow; }
    float GetBulletSpeed() const override { return force; }
    void ResetAimWithoutShot() override;
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void OnFrame() override;
    void StartAim() override;
    void FireShot() override;
    Ref<Object> ConnectionPoint() const { return connectionPoint; }

private:
    void PlaceArrow();
    void DropArrow();

    Ref<Object> connectionPoint;  // where the arrow sits on the string
    Ref<Bullet> arrow;
    EDITOR_FIELDS(BowBase, Weapon, connectionPoint, arrow)

    float force = 0;  // the impulse of an arrow
    Ref<Bullet> activeArrow;
    Routine startAimRoutine;
};
COMPONENT(BowBase);

namespace {
constexpr float kNextArrow = 0.95f;  // of the time between two shots
}  // namespace

void BowBase::OnStarted() {
    Weapon::OnStarted();
    force = static_cast<float>(CurrentLevelWeaponStats().ShotPower());
}

void BowBase::StartAim() {
    if (activeArrow) return;
    Weapon::StartAim();
    activeArrow = Instantiate(arrow, connectionPoint->Position());
    activeArrow->object->Find<Body>()->SetKind(Body::Kind::kinematic);
    activeArrow->SetEnabled(false);  // it isn't lost when a near camera leaves the bow out of the picture
    PlaceArrow();
}

void BowBase::PlaceArrow() {
    activeArrow->object->SetPosition(connectionPoint->Position());
    activeArrow->object->SetAngle((ShotPoint()->Position() - connectionPoint->Position()).Angle());
}

void BowBase::OnFrame() {
    if (InputHandler()->IsAiming() && activeArrow) PlaceArrow();
}

void BowBase::FireShot() {
    StartAim();  // abilities fire without an aim
    Weapon::FireShot();
    GetAnimator()->SetBool("aiming", false);
    PlaceArrow();
    Ref<Bullet> shot = std::exchange(activeArrow, {});
    shot->SetEnabled(true);
    shot->SetSourceWeapon(this);
    if (!GetAmmunition()->HasAmmo()) shot->SetExtraBullet();
    Ref<Body> body = shot->object->Find<Body>();
    body->SetKind(Body::Kind::dynamic);
    body->Push(shot->object->Right() * force);
    GetAmmunition()->RemoveBullet();
    startAimRoutine.Stop();
    startAimRoutine = ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            if (InputHandler()->IsAiming()) StartAim();
        },
        fireRate * kNextArrow);
}

void BowBase::ResetAimWithoutShot() {
    Weapon::ResetAimWithoutShot();
    DropArrow();
}

void BowBase::RemoveWeapon() {
    Weapon::RemoveWeapon();
    DropArrow();
}

void BowBase::DropArrow() {
    startAimRoutine.Stop();
    if (Ref<Bullet> dropped = std::exchange(activeArrow, {})) Destroy(dropped->object);
}

/// A bow whose string is drawn from tip to arrow to tip.
class Bow : public BowBase {
protected:
    void OnStarted() override {
        BowBase::OnStarted();
        UpdateStringPosition();
    }
    void OnFrame() override {
        UpdateStringPosition();
        BowBase::OnFrame();
    }

private:
    void UpdateStringPosition() {
        Vec2 notch = ConnectionPoint()->Position();
        stringTop->points = {notch, stringAttachPointTop->Position()};
        stringBottom->points = {stringAttachPointBottom->Position(), notch};
    }

    Ref<Line> stringTop, stringBottom;
    Ref<Object> stringAttachPointTop, stringAttachPointBottom;
    EDITOR_FIELDS(Bow, BowBase, stringTop, stringBottom, stringAttachPointTop, stringAttachPointBottom)
};
COMPONENT(Bow);

/// A bow of a few large pixels: its string is part of its picture.
class PixelBow : public BowBase {
    EDITOR_FIELDS(PixelBow, BowBase)
};
COMPONENT(PixelBow);

}  // namespace Zandrel
