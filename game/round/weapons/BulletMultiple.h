#pragma once

#include "game/round/weapons/Bullet.h"

namespace Zandrel {

/// One of several of a shot: as soon as one of them has hit, the others don't miss.
class BulletMultiple : public Bullet {
public:
    bool ResetCombo() const override;

private:
    EDITOR_FIELDS(BulletMultiple, Bullet)
};

/// One of a spray, with a trail.
class BulletSprayRifle : public BulletMultiple {
protected:
    void OnActivated() override;

private:
    Ref<ParticleEffect> trail;
    EDITOR_FIELDS(BulletSprayRifle, BulletMultiple, trail)
};

/// Knows of a weapon whether its latest shot has hit anything yet.
class WeaponMultipleBullets : public Component {
public:
    bool PlayMissedEffect() const { return playMissedEffect; }

protected:
    void OnCreated() override;

private:
    void OnBulletCreated(Ref<Bullet> bullet);
    void OnBulletRemoved(Ref<Bullet> bullet);
    EDITOR_FIELDS(WeaponMultipleBullets, Component)
    bool playMissedEffect = true;
};

}  // namespace Zandrel
