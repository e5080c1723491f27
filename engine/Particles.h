#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Renderer.h"

namespace engine {

/// docs/content.md describes them; everything may be changed between two bursts.
struct ParticleSettings {
    std::vector<Ref<Picture>> pictures;
    std::vector<Colour> colours{Colour{}};
    MinMaxInt burst;
    float rate = 0;  ///< a second, from the start on
    MinMaxFloat lifetime{1, 1}, speed, spin, size{1, 1};
    float angle = 0, spread = 0;
    float gravity = 0;  ///< of 9.81 units
    std::vector<float> sizeOverLife{1}, alphaOverLife{1};
    std::vector<Colour> colourOverLife{Colour{}};
    std::vector<float> frame;  ///< width and height of where they start
    bool mirror = false, world = false, play = true;
};

/// Many small pictures that fly out of an object. The same seed gives the same picture.
class Particles : public Visual, public ParticleSettings {
public:
    bool collides = false;  ///< each frame the boxes that Physics::Holding names get OnParticleContact

    Vec2 sizeFactor{1, 1};  ///< of all, per axis
    float startAngle = 0;   ///< of the pictures, in degrees
    uint32_t seed = 0;      ///< 0: another one each time

    void Play();          ///< nothing while they start
    void StopEmitting();  ///< those that fly finish
    void Clear();
    bool IsPlaying() const;
    float LongestLife() const { return lifetime.max; }

    void Draw(Painter& painter) override;

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    void OnLateFrame() override;

private:
    struct Particle {
        Vec2 place, velocity;
        float age = 0, life = 1, angle = 0, spin = 0, size = 1;
        bool mirrored = false;
        Ref<Picture> picture;
        Colour colour;
    };
    void Emit();
    void TellWhoIsTouched();
    friend class ParticleAttractor;

    RandomSequence chance;
    std::vector<Particle> flying;
    bool emitting = false;
    float owed = 0;  // of the next one
    EDITOR_FIELDS(Particles, Visual, pictures, colours, burst, rate, lifetime, speed, angle, spread, spin, gravity,
                  size, sizeOverLife, alphaOverLife, colourOverLife, frame, mirror, world, play, collides)
};

/// Draws the particles that another object sends out to its own place, where they end.
class ParticleAttractor : public Component {
public:
    Ref<Particles> particles;
    float delay = 0.3f;   ///< the share of its life that a particle flies freely
    float maxSpeed = 5;   ///< how hard it is drawn
    Event<> onAttracted;  ///< for each that arrives

protected:
    void OnLateFrame() override;

private:
    EDITOR_FIELDS(ParticleAttractor, Component, delay, maxSpeed)
};

}  // namespace engine
