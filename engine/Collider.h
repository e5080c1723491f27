#pragma once

#include "engine/Body.h"
#include "engine/Outline.h"

class b2Fixture;

namespace engine {

enum class CollisionGroup {
    Others,  ///< meet each other
    Shots,   ///< meet boxes
    Boxes    ///< meet shots, and all rays
};
ENUM_NAMES(CollisionGroup, Others, Shots, Boxes)

/// The shape of an object that others can touch: a box, or a circle if it has a radius. It grows, turns and mirrors
/// with its object. On an object without a body it gets one that follows whoever moves the object.
/// Switched off and on while it touches another, it begins a new contact in the next step.
class Collider : public Component {
public:
    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool on) { trigger = on; }  ///< reports, but doesn't push
    void SetBox(Vec2 newSize, CollisionGroup newGroup);
    void SetCircle(float newRadius, CollisionGroup newGroup);
    Ref<Body> GetBody() const;

    Bounds WorldBounds() const { return InWorld().GetBounds(); }
    /// The point itself if the collider holds it.
    Vec2 ClosestPoint(Vec2 world) const { return InWorld().Closest(world); }

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    Outline In(const Affine& space) const;
    Outline InWorld() const;
    void UpdateShape(float bodyAngle);
    void Leave();

    Vec2 size, offset;
    float radius = 0;
    bool trigger = false;
    CollisionGroup group = CollisionGroup::Others;
    EDITOR_FIELDS(Collider, Component, size, radius, offset, trigger, group)

    Body* body = nullptr;          // while it is on
    b2Fixture* fixture = nullptr;  // while the simulation knows it
    uint32_t activation = 0;       // a contact ends with the activation in which it began

    friend class Body;
    friend class Physics;
};

}  // namespace engine
