#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class b2Body;
class b2World;

namespace engine {

class Collider;

/// Moves its object by the rules of physics: it turns about the object's place, is never at rest for good and never
/// flies through what it should meet. Every change acts at once, also while the object is inactive; what isn't a
/// number is reported and changes nothing.
class Body : public Component {
public:
    enum class Kind {
        dynamic,
        kinematic  ///< moved by its velocity or by who moves its object; nothing pushes it
    };

    Vec2 Velocity() const { return velocity; }
    /// The simulation goes along with up to 240 units a second.
    void SetVelocity(Vec2 unitsPerSecond);
    float Spin() const { return spin; }
    void SetSpin(float degreesPerSecond);
    /// Changes the velocity by impulse / mass, to be read in the next line.
    void Push(Vec2 impulse);
    /// A torque that acts during the next step.
    void Turn(float torque);

    void SetKind(Kind newKind);
    float Mass() const { return mass; }
    void SetMass(float newMass);
    float GravityScale() const { return gravityScale; }
    void SetGravityScale(float scale);
    float Damping() const { return damping; }
    void SetDamping(float newDamping);

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    void OnDisposed() override;

private:
    void BeginStep(b2World& world);
    void EndStep();
    bool TakePlace(b2World& world);
    float Angle() const;
    void Weigh();
    void Leave();
    /// Nobody has moved its object since the last step.
    bool IsWhereItFlew() const;
    /// Puts its object where it was after a share of the last step.
    void ShowAfter(float share);

    Kind kind = Kind::dynamic;
    float mass = 1, gravityScale = 1, damping = 0;
    EDITOR_FIELDS(Body, Component, kind, mass, gravityScale, damping)

    Vec2 velocity;
    float spin = 0, torque = 0;

    std::vector<Collider*> colliders;  // those that are on
    b2Body* simulated = nullptr;       // from the first step of an activation to its end
    bool weighed = false, lost = false;
    Affine place;   // of the object as the simulation knows it: another one was set by code
    Vec2 cameFrom;  // where the last step began
    float cameFromAngle = 0;

    static inline std::vector<Body*> active;  // in the order of their activation
    friend class Collider;
    friend class Physics;
};
ENUM_NAMES(Body::Kind, dynamic, kinematic)

}  // namespace engine
