#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

enum class CollisionGroup { Shots, Boxes };  ///< only colliders of different groups meet
ENUM_NAMES(CollisionGroup, Shots, Boxes)

/// Moves its object by the rules of physics. Every change acts at once, also while the object is inactive.
class Body : public Component {
public:
    enum class Kind { dynamic, kinematic };

    Vec2 Velocity() const;
    void SetVelocity(Vec2 unitsPerSecond);
    float Spin() const;  ///< degrees a second
    void SetSpin(float degreesPerSecond);
    /// Changes the velocity by impulse / mass, to be read in the next line.
    void Push(Vec2 impulse);
    /// A torque that acts during the next step.
    void Turn(float torque);

    Kind GetKind() const { return kind; }
    void SetKind(Kind newKind);
    float Mass() const { return mass; }
    void SetMass(float newMass);
    float GravityScale() const { return gravityScale; }
    void SetGravityScale(float scale);
    float Damping() const { return damping; }
    void SetDamping(float newDamping);
    Vec2 CentreOfMass() const;
    void SetCentreOfMass(Vec2 local);

protected:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    void OnDisposed() override;

private:
    friend class Physics;
    friend class Collider;
    Kind kind = Kind::dynamic;
    float mass = 1, gravityScale = 1, damping = 0;
    EDITOR_FIELDS(Body, Component, kind, mass, gravityScale, damping)
};
ENUM_NAMES(Body::Kind, dynamic, kinematic)

/// The shape of an object that others can touch: a box, or a circle if it has a radius.
/// Switched off and on while it overlaps another, it begins a new contact in the next step.
class Collider : public Component {
public:
    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool on);  ///< reports, but doesn't push
    CollisionGroup Group() const { return group; }
    Bounds WorldBounds() const;
    Vec2 ClosestPoint(Vec2 world) const;
    Ref<Body> GetBody() const;

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend class Physics;
    Vec2 size, offset;
    float radius = 0;
    bool trigger = false;
    CollisionGroup group = CollisionGroup::Shots;
    EDITOR_FIELDS(Collider, Component, size, radius, offset, trigger, group)
};

/// The world of bodies: global gravity, steps and questions.
class Physics {
public:
    static Vec2 Gravity();
    static void SetGravity(Vec2 unitsPerSecondSquared);

    struct Hit {
        Ref<Collider> collider;
        Vec2 point;
    };
    /// Colliders of the group Boxes on a ray without an end, the nearest first; one that holds its start counts.
    static std::vector<Hit> Ray(Vec2 from, Vec2 direction);
    static Hit FirstOnRay(Vec2 from, Vec2 direction);
    /// The same for an upright box that moves along.
    static std::vector<Hit> BoxCast(Vec2 from, Vec2 size, Vec2 direction);
    static std::vector<Ref<Collider>> InCircle(Vec2 centre, float radius, CollisionGroup group = CollisionGroup::Boxes);

    // --- for the frame loop
    /// Makes the steps that are due: hooks, movement, then the contacts one by one.
    static void RunSteps();
    static void Clear();
};

}  // namespace engine
