#pragma once

#include <array>
#include <optional>

#include "engine/Math.h"

namespace engine {

/// What a collider covers: up to four convex corners, rounded by a radius.
struct Outline {
    std::array<Vec2, 4> corners;
    int count = 0;
    float radius = 0;

    static Outline Point(Vec2 place) { return {{place}, 1, 0}; }
    static Outline Circle(Vec2 centre, float radius, const Affine& space = {});
    static Outline Box(Vec2 centre, Vec2 size, const Affine& space = {});

    /// Too small or thin for the simulation, which would fail on it.
    bool IsNothing() const;
    Bounds GetBounds() const;
    /// The point itself if it lies inside.
    Vec2 Closest(Vec2 point) const;
    /// The share of `way` after which another outline that moves along it touches this one; 0 if it does at once.
    std::optional<float> Meets(const Outline& moving, Vec2 way) const;
};

}  // namespace engine
