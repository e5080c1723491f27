#include "engine/Outline.h"

#include <box2d/b2_distance.h>
#include <box2d/b2_time_of_impact.h>

namespace engine {
namespace {

constexpr float kLeastWidth = 0.01f;  // Box2D merges corners that are nearer than half of this

/// An outline as Box2D wants it; it has to outlive the question.
struct Shape {
    explicit Shape(const Outline& outline) {
        for (int i = 0; i < outline.count; i++) corners[i].Set(outline.corners[i].x, outline.corners[i].y);
        proxy.Set(corners, outline.count, outline.radius);
    }
    Shape(const Shape&) = delete;

    b2Vec2 corners[4];
    b2DistanceProxy proxy;
};

}  // namespace

Outline Outline::Circle(Vec2 centre, float radius, const Affine& space) {
    return {{space * centre}, 1, radius * std::max(space.x.Length(), space.y.Length())};
}

Outline Outline::Box(Vec2 centre, Vec2 size, const Affine& space) {
    Vec2 right{size.x / 2, 0}, up{0, size.y / 2};
    return {{space * (centre - right - up), space * (centre + right - up), space * (centre + right + up),
             space * (centre - right + up)},
            4,
            0};
}

bool Outline::IsNothing() const {
    if (count == 1) return !(radius >= kLeastWidth / 2);
    Vec2 width = corners[1] - corners[0], height = corners[3] - corners[0];
    float area = std::abs(width.x * height.y - width.y * height.x);
    return !(area >= kLeastWidth * std::max({width.Length(), height.Length(), kLeastWidth}));
}

Bounds Outline::GetBounds() const {
    Bounds bounds{corners[0], corners[0]};
    for (int i = 1; i < count; i++) bounds.Include(corners[i]);
    return {bounds.min - Vec2{radius, radius}, bounds.max + Vec2{radius, radius}};
}

Vec2 Outline::Closest(Vec2 point) const {
    Shape still(*this), other(Point(point));
    b2DistanceInput input;
    input.proxyA = still.proxy;
    input.proxyB = other.proxy;
    input.transformA.SetIdentity();
    input.transformB.SetIdentity();
    input.useRadii = true;
    b2SimplexCache cache;
    cache.count = 0;
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return output.distance > 0 ? Vec2{output.pointA.x, output.pointA.y} : point;
}

std::optional<float> Outline::Meets(const Outline& moving, Vec2 way) const {
    Shape still(*this), other(moving);
    b2TOIInput input;
    input.proxyA = still.proxy;
    input.proxyB = other.proxy;
    input.sweepA = {b2Vec2(0, 0), b2Vec2(0, 0), b2Vec2(0, 0), 0, 0, 0};
    input.sweepB = {b2Vec2(0, 0), b2Vec2(0, 0), b2Vec2(way.x, way.y), 0, 0, 0};
    input.tMax = 1;
    b2TOIOutput output;
    b2TimeOfImpact(&output, &input);
    if (output.state == b2TOIOutput::e_overlapped) return 0;
    if (output.state == b2TOIOutput::e_touching) return output.t;
    return {};
}

}  // namespace engine
