#include "engine/Physics.h"

#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_world.h>
#include <box2d/b2_world_callbacks.h>

#include "engine/Clock.h"
#include "engine/Object.h"

namespace engine {

/// Writes down who touches whom while Box2D is at work and takes no changes.
class Physics::Listener final : public b2ContactListener {
public:
    struct Contact {
        Ref<Collider> a, b;
        uint32_t activationA, activationB;
        void (Component::*hook)(Collider&);

        /// Both are still on, since they touched without a break, and nobody has destroyed them.
        bool Holds() const { return Holds(a, activationA) && Holds(b, activationB); }

    private:
        static bool Holds(Ref<Collider> collider, uint32_t activation) {
            return collider && collider->IsActiveAndEnabled() && collider->activation == activation &&
                   !collider->object->IsBeingDestroyed();
        }
    };
    std::vector<Contact> contacts;

    void BeginContact(b2Contact* contact) override {
        Collider &a = First(contact), &b = Second(contact);
        Add(a, b, Reports(a, b) ? &Component::OnOverlapBegan : &Component::OnCollided);
    }
    void EndContact(b2Contact* contact) override {
        Collider &a = First(contact), &b = Second(contact);
        if (Reports(a, b)) Add(a, b, &Component::OnOverlapEnded);
    }
    /// Box2D's own triggers miss what is fast, so ours are solid until they would push.
    void PreSolve(b2Contact* contact, const b2Manifold*) override {
        Collider &a = First(contact), &b = Second(contact);
        bool movable = a.body->kind == Body::Kind::dynamic || b.body->kind == Body::Kind::dynamic;
        if (Reports(a, b) || !movable) contact->SetEnabled(false);
    }

private:
    static Collider& First(b2Contact* contact) { return Of(contact->GetFixtureA()); }
    static Collider& Second(b2Contact* contact) { return Of(contact->GetFixtureB()); }
    static Collider& Of(b2Fixture* fixture) { return *reinterpret_cast<Collider*>(fixture->GetUserData().pointer); }
    static bool Reports(const Collider& a, const Collider& b) { return a.trigger || b.trigger; }
    void Add(Collider& a, Collider& b, void (Component::*hook)(Collider&)) {
        contacts.push_back({&a, &b, a.activation, b.activation, hook});
    }
};

struct Physics::Simulation {
    b2World world{{0, 0}};
    Listener listener;
    double ahead = 0;  // of the game's clock, in seconds: less than a step

    Simulation() { world.SetContactListener(&listener); }
};

std::unique_ptr<Physics::Simulation> Physics::simulation;

Physics::Simulation& Physics::Now() {
    if (!simulation) simulation = std::make_unique<Simulation>();
    return *simulation;
}

void Physics::Clear() {
    for (Body* body : Body::active) body->Leave();
    simulation = nullptr;
}

void Physics::SetGravity(Vec2 unitsPerSecondSquared) {
    if (!IsFinite(unitsPerSecondSquared)) return Log::Error("not a number for the gravity");
    gravity = unitsPerSecondSquared;
}

// --- steps

void Physics::RunSteps() {
    constexpr double kSlack = 1e-5;  // neither frames nor steps are exact in seconds
    double& ahead = Now().ahead;
    ahead -= Clock::Delta();
    while (ahead < -kSlack && Clock::TimeScale() > 0) {
        ahead += Clock::kPhysicsStep;
        World::RunPhysicsHooks();
        Step();
        DeliverContacts();
        World::StartNew();
    }
}

void Physics::Step() {
    b2World& world = Now().world;
    world.SetGravity({gravity->x, gravity->y});
    for (Body* body : Body::active) body->BeginStep(world);
    world.Step(Clock::kPhysicsStep, 8, 3);
    for (Body* body : Body::active) body->EndStep();
}

void Physics::DeliverContacts() {
    auto& contacts = Now().listener.contacts;
    for (size_t i = 0; i < contacts.size(); i++) {
        Listener::Contact contact = contacts[i];
        if (!contact.Holds()) continue;
        Collider &a = *contact.a, &b = *contact.b;
        World::Tell(*a.object, [&](Component& component) { (component.*contact.hook)(b); });
        World::Tell(*b.object, [&](Component& component) { (component.*contact.hook)(a); });
    }
    contacts.clear();
}

// --- questions

template <class Visit>
void Physics::ForAll(CollisionGroup group, const Visit& visit) {
    for (Body* body : Body::active) {
        for (Collider* collider : body->colliders) {
            if (collider->group == group && !collider->object->IsBeingDestroyed()) visit(*collider);
        }
    }
}

std::vector<Physics::Hit> Physics::Cast(const Outline& moving, Vec2 from, Vec2 direction) {
    constexpr float kFarAway = 1000;
    Vec2 way = direction.Normalized() * kFarAway;
    if (!IsFinite(from) || !IsFinite(way)) return {};

    std::vector<std::pair<float, Hit>> found;
    ForAll(CollisionGroup::Boxes, [&](Collider& collider) {
        Outline outline = collider.InWorld();
        std::optional<float> share = outline.Meets(moving, way);
        if (share) found.push_back({*share, {&collider, outline.Closest(from + way * *share)}});
    });
    std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.first < b.first; });
    std::vector<Hit> hits;
    for (auto& [share, hit] : found) hits.push_back(hit);
    return hits;
}

std::vector<Physics::Hit> Physics::Ray(Vec2 from, Vec2 direction) {
    return Cast(Outline::Point(from), from, direction);
}

Physics::Hit Physics::FirstOnRay(Vec2 from, Vec2 direction) {
    std::vector<Hit> hits = Ray(from, direction);
    return hits.empty() ? Hit{} : hits.front();
}

std::vector<Physics::Hit> Physics::BoxCast(Vec2 from, Vec2 size, Vec2 direction) {
    return Cast(Outline::Box(from, size), from, direction);
}

std::vector<Ref<Collider>> Physics::InCircle(Vec2 centre, float radius, CollisionGroup group) {
    std::vector<Ref<Collider>> found;
    ForAll(group, [&](Collider& collider) {
        if ((collider.ClosestPoint(centre) - centre).Length() <= radius) found.push_back(&collider);
    });
    return found;
}

std::vector<Ref<Collider>> Physics::Holding(std::span<const Vec2> places) {
    std::vector<Ref<Collider>> found;
    ForAll(CollisionGroup::Boxes, [&](Collider& collider) {
        Outline outline = collider.InWorld();
        Bounds bounds = outline.GetBounds();
        auto holds = [&](Vec2 place) { return bounds.Contains(place) && outline.Closest(place) == place; };
        if (std::any_of(places.begin(), places.end(), holds)) found.push_back(&collider);
    });
    return found;
}

// --- drawing

Physics::DrawnPlaces::DrawnPlaces() {
    float share = Clamp01(1 - static_cast<float>(Now().ahead / Clock::kPhysicsStep));
    if (share == 1) return;
    for (Body* body : Body::active) {
        if (!body->IsWhereItFlew()) continue;
        places.push_back({body->object, body->object->LocalPosition(), body->object->LocalAngle()});
        body->ShowAfter(share);
    }
}

Physics::DrawnPlaces::~DrawnPlaces() {
    for (const Place& place : places) {
        place.object->SetLocalPosition(place.position);
        place.object->SetLocalAngle(place.angle);
    }
    places.clear();
}

}  // namespace engine
