#pragma once

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

/// A flash of light that hits every box on its way at once, and a second time a moment later. It may come back from the
/// edges of the picture.
class LaserParticleBullet : public Component, public IBullet {
public:
    Event<> onLaserShotCompleted;  ///< once, when it hits nothing any more
    Event<Vec2, Vec2> onRicochet;  ///< where, and which way it goes on
    int remainingRicochets = 0;

    // --- before it starts
    void SetLaserLength(float length) { particleEffect->StretchToBeam(length); }
    /// So many bursts in this time.
    void SetBigParticlesSettings(float duration, float lifetime, int cycles);
    void SetReturnToPoolAction(std::function<void()> action) { returnToPoolAction = std::move(action); }

    /// Along the x axis of the origin. Without a delay it hits only once.
    void Initialize(Ref<Object> origin, float secondRaycastDelay);

    void BoxCollision(Ref<Box>) override {}
    Ref<Object> Transform() override { return object; }

private:
    struct Segment {
        Vec2 from, direction;
    };
    Routine Shoot(Ref<Object> origin, float secondRaycastDelay);
    std::vector<Segment> ShootRaycast(Ref<Object> origin);
    void HitBoxes(const Segment& way);
    std::vector<Segment> ReflectedWay(Segment first);
    Routine ShowWay(std::vector<Segment> way);
    void LeaveParticlesBehind();
    Routine ShowBigParticles();
    void ResetLaserBullet();

    bool destroyMultipleBoxes = true;
    Ref<ParticleEffect> particleEffect;
    Ref<Particles> bigParticles;
    int weaponAbilityRicochets = 0;
    EDITOR_FIELDS(LaserParticleBullet, Component, destroyMultipleBoxes, particleEffect, bigParticles,
                  weaponAbilityRicochets)

    std::vector<MinMaxFloat> defaultParticleLifetimes;  // while they are others
    bool raycastHitBox = false;
    float bigParticlesDuration = 0;
    int bigParticlesCycles = 1;
    std::function<void()> returnToPoolAction;
};

}  // namespace Zandrel
