#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Knows of a weapon whether its latest shot has hit anything yet.
class WeaponMultipleBullets : public Component {
public:
    bool PlayMissedEffect() const { return playMissedEffect; }

protected:
    void OnCreated() override {
        Ref<WeaponDefault> weapon = object->Find<WeaponDefault>();
        weapon->onShotFired.Add(For(this, [this] { playMissedEffect = true; }));
        weapon->onBulletCreated.Add(this, &WeaponMultipleBullets::OnBulletCreated);
    }

private:
    void OnBulletCreated(Ref<Bullet> bullet) {
        bullet->onBulletRemoved.Add(this, &WeaponMultipleBullets::OnBulletRemoved);
    }
    void OnBulletRemoved(Ref<Bullet> bullet) {
        if (bullet->BoxCollisionCount() > 0) playMissedEffect = false;
    }
    EDITOR_FIELDS(WeaponMultipleBullets, Component)
    bool playMissedEffect = true;
};
COMPONENT(WeaponMultipleBullets);

/// One of several of a shot: as soon as one of them has hit, the others don't miss.
class BulletMultiple : public Bullet {
public:
    bool ResetCombo() const override {
        Ref<WeaponMultipleBullets> shots =
            SourceWeapon() ? SourceWeapon()->object->Find<WeaponMultipleBullets>() : nullptr;
        return shots && shots->PlayMissedEffect();
    }

private:
    EDITOR_FIELDS(BulletMultiple, Bullet)
};
COMPONENT(BulletMultiple);

/// One of a spray, with a trail.
class BulletSprayRifle : public BulletMultiple {
protected:
    void OnActivated() override {
        if (trail) trail->RestartParticles();
    }

private:
    Ref<ParticleEffect> trail;
    EDITOR_FIELDS(BulletSprayRifle, BulletMultiple, trail)
};
COMPONENT(BulletSprayRifle);

}  // namespace Zandrel
