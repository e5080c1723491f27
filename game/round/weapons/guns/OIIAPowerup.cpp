#include "game/round/weapons/guns/OIIAPowerup.h"

#include "game/round/MomentSounds.h"
#include "game/round/weapons/ScreenEdge.h"
#include "game/round/weapons/guns/OIIACatRotationAnimation.h"

namespace Zandrel {

COMPONENT(OIIAPowerup);

namespace {
constexpr float kAtHome = 0.25f;  // as near as this it stops
}  // namespace

void OIIAPowerup::OnStarted() {
    Weapon::OnStarted();
    defaultPos = object->Position();
    edgeDetector->OnHitScreenEdge.Add(this, &OIIAPowerup::OnHitScreenEdge);
}

void OIIAPowerup::UpdateOriginPosition(Vec2 position) {
    defaultPos = position;
    if (!isFlying) Weapon::UpdateOriginPosition(position);
}

void OIIAPowerup::SetRotation(float angle) {
    if (!isFlying) Weapon::SetRotation(angle);
}

// --- there

void OIIAPowerup::FireShot() {
    if (isFlying) return;
    Weapon::FireShot();
    catAnim->StartSpinning(OIIACatRotationAnimation::Mode::Fast, true);
    Fly(ShotPoint()->Right(), defaultForce);
}

void OIIAPowerup::Fly(Vec2 direction, float force) {
    isFlying = true;
    isBouncingBack = false;
    currentForce = force;
    Stop();
    rb2d->Push(direction * force);
}

void OIIAPowerup::Stop() {
    rb2d->SetVelocity({});
    rb2d->SetSpin(0);
}

void OIIAPowerup::BoxCollision(Ref<Box>) {
    if (onlyDestroySingle) SetBackToOriginalPos();
}

// --- and back

void OIIAPowerup::OnHitScreenEdge() {
    bool fliesOut = isFlying && edgeDetector->Reflect(rb2d->Velocity()) != rb2d->Velocity();
    if (!fliesOut) return;  // when he is large he touches an edge at home
    MomentSounds::Play(*object, &MomentSounds::bounces);
    LeaveEdge();
}

void OIIAPowerup::StartBounceBack() {
    Fly((defaultPos - object->Position()).Normalized(), currentForce);
    isBouncingBack = true;
}

void OIIAPowerup::OnFrame() {
    stand->SetPosition(defaultPos);
    if (isBouncingBack && HasReachedOriginalPosition()) SetBackToOriginalPos();
}

/// Or has flown past it.
bool OIIAPowerup::HasReachedOriginalPosition() const {
    Vec2 way = defaultPos - object->Position();
    return way.Length() <= kAtHome || Dot(way, rb2d->Velocity()) < 0;
}

void OIIAPowerup::SetBackToOriginalPos() {
    isBouncingBack = isFlying = false;
    Stop();
    catAnim->StopSpinning();
    object->SetPosition(defaultPos);
}

// --- its stronger form, and its end

void OIIAPowerup::OnFormChanged() {
    Vec2 scale = object->Scale();
    object->SetScale(HasEvolved() ? scale * evolvedScaleMultiplier : scale / evolvedScaleMultiplier);
}

void OIIAPowerup::RemoveWeapon() {
    Weapon::RemoveWeapon();
    isBouncingBack = false;
    Stop();
    catAnim->StopSpinning();
}

}  // namespace Zandrel
