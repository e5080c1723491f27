#include "game/round/weapons/guns/PuncherGun.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/ScreenEdge.h"

namespace Zandrel {

COMPONENT(PuncherGun);
COMPONENT(BoxingGlove);

void BoxingGlove::BoxCollision(Ref<Box>) {
    hasHit = true;
    puncherGun->OnBoxCollission();
}

void PuncherGun::OnCreated() {
    Weapon::OnCreated();
    gloveHolder = boxingGlove->object->Parent();
    glovePlace = boxingGlove->object->LocalPosition();
    linePlace = glovePlace + lineAttachPoint->LocalPosition();
    edgeDetector->OnHitScreenEdge.Add(this, &PuncherGun::OnHitScreenEdge);
    ShowShot(false);
}

void PuncherGun::ShowShot(bool active) {
    shotActive = active;
    edgeDetector->SetEnabled(active);
    lineRenderer->visible = active;
    lightEffect->colour = active ? lightUnavailable : lightAvailable;
}

// --- out

void PuncherGun::FireShot() {
    if (returning) CompleteShot();
    if (shotActive) return;
    Weapon::FireShot();
    ShowShot(true);
    boxingGlove->object->SetParent({});
    boxingGlove->Rb2D()->Push(ShotPoint()->Right() * force);
    if (!activeMuzzleFlash) activeMuzzleFlash = Instantiate(muzzleFlashTemplate, ShotPoint());
    activeMuzzleFlash->RestartParticles();
    GetAmmunition()->RemoveBullet();
}

void PuncherGun::OnLateFrame() {
    if (shotActive) lineRenderer->points = {gloveHolder->ToWorld() * linePlace, lineAttachPoint->Position()};
}

// --- and back

void PuncherGun::OnBoxCollission() {
    if (!shotActive) return;
    Return();
    Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(punchSounds));
}

void PuncherGun::OnHitScreenEdge() {
    if (shotActive && !returning) Return();
}

void PuncherGun::Return() {
    returning = true;
    boxingGlove->Rb2D()->SetVelocity({});
    boxingGlove->Rb2D()->SetSpin(0);
    returnTween.Kill();
    returnTween =
        MoveTo(boxingGlove->object, gloveHolder->ToWorld() * glovePlace, returnDuration).Then(For(this, [this] {
            CompleteShot();
        }));
}

void PuncherGun::CompleteShot() {
    returnTween.Kill();
    returning = false;
    ShowShot(false);
    boxingGlove->object->SetParent(gloveHolder);
    boxingGlove->object->SetLocalPosition(glovePlace);
    boxingGlove->object->SetLocalAngle(0);
    if (boxingGlove->ResetCombo()) BulletManager::Instance()->OnProjectileMissed(true);
    boxingGlove->ResetBoxCollisionCount();
    GetAmmunition()->OnBulletRemoved();
}

// --- the end

void PuncherGun::LoseGlove() {
    if (!shotActive) return;
    returnTween.Kill();
    ShowShot(false);
    if (boxingGlove) Destroy(boxingGlove->object);
}

void PuncherGun::RemoveWeapon() {
    LoseGlove();
    Weapon::RemoveWeapon();
}

void PuncherGun::OnDisposed() {
    LoseGlove();
    Weapon::OnDisposed();
}

}  // namespace Zandrel
