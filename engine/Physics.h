#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/Body.h"
#include "engine/Collider.h"
#include "engine/PerRun.h"

namespace engine {

/// The world of bodies: its gravity, questions about what is where, and its steps.
class Physics {
public:
    static Vec2 Gravity() { return gravity; }
    /// For all bodies from the next step on.
    static void SetGravity(Vec2 unitsPerSecondSquared);

    struct Hit {
        Ref<Collider> collider;
        Vec2 point;
    };
    /// The boxes on a ray without an end, the nearest first; one that holds its start counts.
    static std::vector<Hit> Ray(Vec2 from, Vec2 direction);
    static Hit FirstOnRay(Vec2 from, Vec2 direction);
    /// The same for an upright rectangle that moves along.
    static std::vector<Hit> BoxCast(Vec2 from, Vec2 size, Vec2 direction);
    static std::vector<Ref<Collider>> InCircle(Vec2 centre, float radius, CollisionGroup group = CollisionGroup::Boxes);
    /// The boxes that hold at least one of these points: cheap for the many of a particle system.
    static std::vector<Ref<Collider>> Holding(std::span<const Vec2> places);

    // --- for the frame loop
    /// Makes the steps that are due: hooks, movement, then the contacts one by one.
    static void RunSteps();
    static void Clear();

    /// While it lives, everything that flies stands where it is to be seen in this frame, which is between its last
    /// two steps. What code has placed since then stays there. For drawing, and for nothing else.
    class DrawnPlaces {
    public:
        DrawnPlaces();
        ~DrawnPlaces();
        DrawnPlaces(const DrawnPlaces&) = delete;
        DrawnPlaces& operator=(const DrawnPlaces&) = delete;

    private:
        struct Place {
            Object* object;
            Vec2 position;
            float angle;
        };
        static inline std::vector<Place> places;  // where they really are
    };

private:
    class Listener;
    struct Simulation;
    static Simulation& Now();
    static void Step();
    static void DeliverContacts();
    template <class Visit>
    static void ForAll(CollisionGroup group, const Visit& visit);
    static std::vector<Hit> Cast(const Outline& moving, Vec2 from, Vec2 direction);

    static std::unique_ptr<Simulation> simulation;
    static inline PerRun<Vec2> gravity = Vec2{0, -9.81f};
};

}  // namespace engine
