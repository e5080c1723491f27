#pragma once

#include "engine/Sprites.h"
#include "game/round/weapons/Bullet.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

class BoxingGlove;
class ScreenEdgeClamper;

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

}  // namespace Zandrel
