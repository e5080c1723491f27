#include "engine/Sprites.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/ScreenEdge.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

class BoxingGlove;

/// Punches with a glove on a line that comes back after the first hit or from the edge of the picture.
class PuncherGun : public Weapon {
public:
    float GetBulletSpeed() const override { return 1000; }
    void OnBoxCollission();  ///< its glove has hit one
    void RemoveWeapon() override;

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisposed() override;
    void FireShot() override;

private:
    void OnHitScreenEdge();
    void Return();
    void CompleteShot();
    void LoseGlove();
    void ShowShot(bool active);

    Ref<BoxingGlove> boxingGlove;
    Ref<Object> lineAttachPoint;
    Ref<Line> lineRenderer;
    Ref<Sprite> lightEffect;
    Ref<ScreenEdgeClamper> edgeDetector;
    float force = 0;
    float returnDuration = 0;
    Colour lightAvailable, lightUnavailable;
    std::vector<Ref<Sound>> punchSounds;
    Ref<ParticleEffect> muzzleFlashTemplate;
    EDITOR_FIELDS(PuncherGun, Weapon, boxingGlove, lineAttachPoint, lineRenderer, lightEffect, edgeDetector, force,
                  returnDuration, lightAvailable, lightUnavailable, punchSounds, muzzleFlashTemplate)

    Ref<Object> gloveHolder;
    Vec2 glovePlace, linePlace;  // in it, at rest
    Tween returnTween;
    bool shotActive = false, returning = false;
    Ref<ParticleEffect> activeMuzzleFlash;
};
COMPONENT(PuncherGun);

/// The projectile that a punch uses again and again: its gun says when it has missed.
class BoxingGlove : public Bullet {
public:
    void BoxCollision(Ref<Box>) override;
    bool ResetCombo() const override { return !hasHit; }
    void ResetBoxCollisionCount() { hasHit = false; }
    Ref<Body> Rb2D() const { return rb2D; }

protected:
    void OnFrame() override {}
    void RemoveBullet() override {}
    void OnDisposed() override {}

private:
    Ref<PuncherGun> puncherGun;
    Ref<Body> rb2D;
    EDITOR_FIELDS(BoxingGlove, Bullet, puncherGun, rb2D)
    bool hasHit = false;
};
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
