#include "engine/Body.h"

#include <box2d/b2_body.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_world.h>

#include "engine/Collider.h"
#include "engine/Object.h"

namespace engine {
namespace {

constexpr float kUnmovable = 1e8f;  // the mass of what nothing pushes

bool IsFinite(const Affine& place) {
    return engine::IsFinite(place.x) && engine::IsFinite(place.y) && engine::IsFinite(place.origin);
}

/// Takes over a new value, unless it is none.
void Set(float& field, float value, const Component& body, const char* name) {
    if (std::isfinite(value)) {
        field = value;
    } else {
        Log::Error("not a number for the " + std::string(name) + " of " + body.object->Path());
    }
}

}  // namespace

COMPONENT(Body);

// --- what others set

void Body::SetVelocity(Vec2 unitsPerSecond) {
    Vec2 now = velocity;
    Set(now.x, unitsPerSecond.x, *this, "velocity");
    Set(now.y, unitsPerSecond.y, *this, "velocity");
    velocity = now;
}

void Body::SetSpin(float degreesPerSecond) { Set(spin, degreesPerSecond, *this, "spin"); }

void Body::Push(Vec2 impulse) {
    if (kind == Kind::dynamic) SetVelocity(velocity + impulse / mass);
}

void Body::Turn(float more) { Set(torque, torque + more, *this, "torque"); }

void Body::SetKind(Kind newKind) {
    kind = newKind;
    weighed = false;
}

void Body::SetMass(float newMass) {
    Set(mass, newMass > 0 ? newMass : NAN, *this, "mass");
    weighed = false;
}

void Body::SetGravityScale(float scale) { Set(gravityScale, scale, *this, "gravity scale"); }
void Body::SetDamping(float newDamping) { Set(damping, newDamping, *this, "damping"); }

// --- its part of a step

void Body::OnActivated() { active.push_back(this); }

void Body::OnDeactivated() {
    std::erase(active, this);
    Leave();
    torque = 0;
}

/// The simulation forgets it; contacts it had begin anew when it comes back.
void Body::Leave() {
    if (!simulated) return;
    for (Collider* collider : colliders) collider->fixture = nullptr;
    simulated->GetWorld()->DestroyBody(simulated);
    simulated = nullptr;
    weighed = false;
}

void Body::OnDisposed() {
    for (Collider* collider : colliders) collider->body = nullptr;
}

void Body::BeginStep(b2World& world) {
    if (!TakePlace(world)) return;
    if (!weighed) Weigh();
    bool dynamic = kind == Kind::dynamic;
    simulated->SetGravityScale(dynamic ? gravityScale : 0);
    simulated->SetLinearDamping(dynamic ? damping : 0);
    simulated->SetLinearVelocity({velocity.x, velocity.y});
    simulated->SetAngularVelocity(spin * kRadians);
    if (dynamic && torque != 0) simulated->ApplyTorque(torque, true);
    torque = 0;
    cameFrom = place.origin;
    cameFromAngle = simulated->GetAngle();
}

/// Brings the simulation up to date with where the object was put, and with its colliders.
bool Body::TakePlace(b2World& world) {
    bool moved = !simulated || object->ToWorld() != place;
    place = object->ToWorld();
    if (!IsFinite(place)) {
        if (!std::exchange(lost, true)) Log::Error("not a number for the place of " + object->Path());
        Leave();
        return false;
    }
    lost = false;
    if (!simulated) {
        b2BodyDef plan;
        plan.type = b2_dynamicBody;  // two of which neither is dynamic would never touch
        plan.allowSleep = false;
        simulated = world.CreateBody(&plan);
    }
    for (Collider* collider : colliders) {
        if (moved || !collider->fixture) collider->UpdateShape(Angle());
    }
    if (moved) simulated->SetTransform({place.origin.x, place.origin.y}, Angle() * kRadians);
    return true;
}

/// What is squashed flat has no direction in the world.
float Body::Angle() const { return place.x == Vec2{} ? object->LocalAngle() : place.x.Angle(); }

void Body::Weigh() {
    b2MassData all{0, {0, 0}, 0}, one;
    for (b2Fixture* fixture = simulated->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        fixture->GetShape()->ComputeMass(&one, 1);
        all.mass += one.mass;
        all.I += one.I;
    }
    float weight = kind == Kind::dynamic ? mass : kUnmovable;
    all.I = weight * (all.mass > 0 ? all.I / all.mass : 1);
    all.mass = weight;
    simulated->SetMassData(&all);
    weighed = true;
}

void Body::EndStep() {
    if (!simulated || (kind == Kind::kinematic && velocity == Vec2{} && spin == 0)) return;
    if (kind == Kind::dynamic) {
        velocity = {simulated->GetLinearVelocity().x, simulated->GetLinearVelocity().y};
        spin = simulated->GetAngularVelocity() / kRadians;
    }
    object->SetPosition({simulated->GetPosition().x, simulated->GetPosition().y});
    object->SetAngle(simulated->GetAngle() / kRadians);
    place = object->ToWorld();
}

// --- drawing

bool Body::IsWhereItFlew() const { return simulated && object->ToWorld() == place; }

void Body::ShowAfter(float share) {
    object->SetPosition(Lerp(cameFrom, place.origin, share));
    object->SetAngle(Lerp(cameFromAngle, simulated->GetAngle(), share) / kRadians);
}

}  // namespace engine
