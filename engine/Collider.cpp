#include "engine/Collider.h"

#include <box2d/b2_body.h>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_polygon_shape.h>

#include "engine/Object.h"

namespace engine {
namespace {

uint16 BitOf(CollisionGroup group) { return static_cast<uint16>(1 << static_cast<int>(group)); }

CollisionGroup MetBy(CollisionGroup group) {
    if (group == CollisionGroup::Shots) return CollisionGroup::Boxes;
    if (group == CollisionGroup::Boxes) return CollisionGroup::Shots;
    return group;
}

}  // namespace

COMPONENT(Collider);

Ref<Body> Collider::GetBody() const { return body ? Ref<Body>(body) : object->Find<Body>(); }

void Collider::SetBox(Vec2 newSize, CollisionGroup newGroup) {
    Leave();
    size = newSize;
    radius = 0;
    group = newGroup;
}

void Collider::SetCircle(float newRadius, CollisionGroup newGroup) {
    Leave();
    radius = newRadius;
    group = newGroup;
}

void Collider::OnActivated() {
    Ref<Body> found = object->Find<Body>();
    if (!found) {
        found = object->Add<Body>();
        found->SetKind(Body::Kind::kinematic);
    }
    body = found.Get();
    body->colliders.push_back(this);
    activation++;
}

void Collider::OnDeactivated() {
    Leave();
    if (body) std::erase(body->colliders, this);
    body = nullptr;
}

void Collider::Leave() {
    if (!fixture) return;
    fixture->GetBody()->DestroyFixture(fixture);
    fixture = nullptr;
    body->weighed = false;
}

Outline Collider::In(const Affine& space) const {
    return radius > 0 ? Outline::Circle(offset, radius, space) : Outline::Box(offset, size, space);
}

Outline Collider::InWorld() const { return In(object->ToWorld()); }

/// Fits its shape in the simulation to the object. A shape that is changed in place keeps its contacts.
void Collider::UpdateShape(float bodyAngle) {
    const Affine& place = object->ToWorld();
    Outline outline = In(Affine::Place({}, -bodyAngle, {1, 1}) * Affine{place.x, place.y, {}});
    if (outline.IsNothing()) return Leave();

    auto take = [&](auto& shape) {
        if (fixture) {
            static_cast<decltype(shape)>(*fixture->GetShape()) = shape;
        } else {
            b2FixtureDef plan;
            plan.shape = &shape;
            plan.filter.categoryBits = BitOf(group);
            plan.filter.maskBits = BitOf(MetBy(group));
            plan.userData.pointer = reinterpret_cast<uintptr_t>(this);
            fixture = body->simulated->CreateFixture(&plan);
            if (group == CollisionGroup::Shots) body->simulated->SetBullet(true);
        }
    };
    if (outline.count == 1) {
        b2CircleShape circle;
        circle.m_p = {outline.corners[0].x, outline.corners[0].y};
        circle.m_radius = outline.radius;
        take(circle);
    } else {
        b2Vec2 corners[4];
        for (int i = 0; i < 4; i++) corners[i] = {outline.corners[i].x, outline.corners[i].y};
        b2PolygonShape box;
        box.Set(corners, 4);
        take(box);
    }
    body->weighed = false;
}

}  // namespace engine
