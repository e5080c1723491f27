#pragma once

#include "engine/Particles.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// The particle systems of one burst, flash or flame, played and stopped together. They start with it, never alone.
class ParticleEffect : public Component {
public:
    Event<> onPlayParticles, onStopParticles;

    void PlayParticles();
    void StopParticles();  ///< what flies finishes
    void ClearParticles();
    void RestartParticles();
    bool IsPlaying() const { return isPlaying; }

    /// Seconds that the longest living particle lasts.
    float GetLifetime();
    bool InfiniteLifetime() const { return infiniteLifetime; }
    const std::vector<Ref<Particles>>& ParticleSystems() const { return particleSystems; }
    /// Its pictures that don't fly become a beam from here along the x axis, so many units long.
    void StretchToBeam(float length, float widthFactor = 1);
    /// Turns what flies out by so many degrees with the clock.
    void SetParticlesStartRotation(float angle);

    // --- its pool
    virtual bool Poolable() const { return true; }
    void ResetEffect();
    Routine lifetimeRoutine;  // brings it back to the pool

protected:
    void OnCreated() override;

private:
    bool infiniteLifetime = false;
    std::vector<Ref<Particles>> particleSystems;
    EDITOR_FIELDS(ParticleEffect, Component, infiniteLifetime, particleSystems)

    bool isPlaying = false;
    float longestLifetime = -1;  // below 0: not yet known
    std::vector<float> defaultStartRotations;
};

/// An explosion that is as large as what it destroys.
class RadiusExplosion : public ParticleEffect {
public:
    void SetRadius(float radius);

private:
    Ref<Particles> radiusEffect;
    EDITOR_FIELDS(RadiusExplosion, ParticleEffect, radiusEffect)
};

/// Keeps the particles of its object upright to something that turns.
class AdaptParticleRotation : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<Object> adaptTransform;
    EDITOR_FIELDS(AdaptParticleRotation, Component, adaptTransform)

    Ref<Particles> particles;
};

}  // namespace Zandrel
