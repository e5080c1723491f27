#include "game/round/weapons/guns/BowBase.h"

#include "game/collection/WeaponLevelable.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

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
    GetAnimator()->SetBool("aiming", true);
    activeArrow = Instantiate(arrow, connectionPoint->Position());
    activeArrow->object->Find<Body>()->SetKind(Body::Kind::kinematic);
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
    GetAnimator()->SetBool("aiming", false);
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

}  // namespace Zandrel
