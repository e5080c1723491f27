#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> touched;
std::vector<std::string> Touched() { return std::exchange(touched, {}); }

/// Writes down what touches its object, and does more then if told to.
class Witness : public Component {
public:
    std::function<void(Collider&)> then;

protected:
    void OnOverlapBegan(Collider& other) override { Note("+", other); }
    void OnOverlapEnded(Collider& other) override { Note("-", other); }
    void OnCollided(Collider& other) override { Note("!", other); }

private:
    void Note(const char* how, Collider& other) {
        touched.push_back(object->Name() + how + other.object->Name());
        if (then) then(other);
    }
    EDITOR_FIELDS(Witness, Component)
};
COMPONENT(Witness);

/// A body without weight, ready to be thrown.
Ref<Body> Make(const std::string& name, Vec2 position, float size, CollisionGroup group) {
    Ref<Object> object = World::Create(name);
    object->SetPosition(position);
    Ref<Body> body = object->Add<Body>();
    body->SetGravityScale(0);
    Ref<Collider> collider = object->Add<Collider>();
    if (group == CollisionGroup::Boxes) {
        collider->SetBox({size, size}, group);
    } else {
        collider->SetCircle(size / 2, group);
    }
    return body;
}
Ref<Body> Box(const std::string& name, Vec2 position, float size = 1) {
    return Make(name, position, size, CollisionGroup::Boxes);
}
Ref<Body> Shot(Vec2 position, Vec2 velocity, bool trigger = false) {
    Ref<Body> body = Make("shot", position, 0.2f, CollisionGroup::Shots);
    body->SetVelocity(velocity);
    body->object->Find<Collider>()->SetTrigger(trigger);
    return body;
}
Ref<Witness> Watch(Ref<Body> body) { return body->object->Add<Witness>(); }
Ref<Collider> ColliderOf(Ref<Body> body) { return body->object->Find<Collider>(); }

struct PhysicsTest : testing::Test {
    Host host;
    ~PhysicsTest() override { Touched(); }
};

// --- movement

TEST_F(PhysicsTest, AnImpulseIsReadInTheNextLineAlsoOnAnInactiveObject) {
    Ref<Body> box = Box("box", {0, 0});
    box->object->SetActive(false);
    box->SetMass(2);
    box->Push({8, 4});
    EXPECT_EQ(box->Velocity(), (Vec2{4, 2}));
    box->SetVelocity(box->Velocity() * 0.25f);
    box->object->SetPosition({5, 0});
    host.Frame();
    EXPECT_EQ(box->object->Position(), (Vec2{5, 0}));
    box->object->SetActive(true);
    host.Run(1);
    EXPECT_NEAR(box->object->Position().x, 6, 1e-3);
    EXPECT_NEAR(box->object->Position().y, 0.5, 1e-3);
}

TEST_F(PhysicsTest, AThrowPeaksAtTheSameHeightUnderAnyGravity) {
    for (float gravity : {-2.0f, -9.0f}) {
        Physics::SetGravity({0, gravity});
        Ref<Body> box = Box("box", {0, 0});
        box->SetGravityScale(1);
        box->Push({0, std::sqrt(2 * -gravity * 4)});
        float peak = 0;
        for (int i = 0; i < 480; i++) {
            host.Frame();
            peak = std::max(peak, box->object->Position().y);
        }
        EXPECT_NEAR(peak, 4, 0.05) << gravity;
        EXPECT_LT(box->object->Position().y, 0) << gravity;
    }
}

TEST_F(PhysicsTest, ATorqueActsDuringOneStep) {
    Ref<Body> box = Box("box", {0, 0}, 2);
    box->SetMass(3);
    box->Turn(30);
    host.Run(0.5);
    float inertia = 3 * (2 * 2 + 2 * 2) / 12.0f;
    EXPECT_NEAR(box->Spin() * kRadians, 30 * Clock::kPhysicsStep / inertia, 1e-4);
}

TEST_F(PhysicsTest, NothingPushesAKinematicBodyAndItsVelocityMovesIt) {
    Ref<Body> box = Box("box", {0, 0});
    box->SetKind(Body::Kind::kinematic);
    box->SetVelocity({0, 1});
    box->Push({5, 5});
    Watch(box);
    Shot({-2, 0}, {20, 0});
    host.Run(0.5);
    EXPECT_THAT(Touched(), ElementsAre("box!shot"));
    EXPECT_NEAR(box->object->Position().x, 0, 1e-4);
    EXPECT_NEAR(box->object->Position().y, 0.5, 1e-3);
    box->SetKind(Body::Kind::dynamic);
    Shot({-2, 0.5f}, {20, 0});
    host.Run(0.5);
    EXPECT_GT(box->Velocity().x, 1);
}

/// Counts its steps and keeps its object within a border, as things do that bounce off the edge of the screen.
class Fence : public Component {
public:
    int steps = 0;
    float border = 1000;

protected:
    void OnPhysicsStep() override {
        steps++;
        float over = object->Find<Collider>()->WorldBounds().max.x - border;
        if (over <= 0) return;
        object->SetPosition(object->Position() - Vec2{over, 0});
        EXPECT_NEAR(object->Find<Collider>()->WorldBounds().max.x, border, 1e-4);
        Ref<Body> body = object->Find<Body>();
        body->SetVelocity(-body->Velocity());
    }
    EDITOR_FIELDS(Fence, Component)
};
COMPONENT(Fence);

TEST_F(PhysicsTest, StepsFollowTheGamesClock) {
    Ref<Fence> fence = Box("box", {0, 0})->object->Add<Fence>();
    host.Frame(1 / 60.0);
    EXPECT_EQ(fence->steps, 2);
    for (int i = 0; i < 100; i++) host.Frame(1 / 240.0);
    EXPECT_EQ(fence->steps, 52);
    Clock::SetTimeScale(0);
    host.Run(1);
    EXPECT_EQ(fence->steps, 52);
}

TEST_F(PhysicsTest, APlaceSetBeforeAStepHoldsInIt) {
    Ref<Body> box = Box("box", {0, 0});
    Ref<Fence> fence = box->object->Add<Fence>();
    fence->border = 2;
    box->SetVelocity({10, 0});
    host.Run(0.25);
    EXPECT_EQ(box->Velocity().x, -10);
    host.Run(0.25);
    EXPECT_NEAR(box->object->Position().x, -2, 0.2);
}

// --- contacts

TEST_F(PhysicsTest, NoShotIsTooFastToHit) {
    for (bool trigger : {true, false}) {
        for (float speed : {0.5f, 6.0f, 60.0f, 239.0f}) {
            for (float angle : {0.0f, 33.0f}) {
                Vec2 way = Vec2::FromAngle(angle);
                std::vector<Ref<Body>> all;
                for (float at : {2.0f, 1.0f, 1.5f}) {
                    all.push_back(Box(std::to_string(at).substr(0, 3), way * at, 0.2f));
                    Watch(all.back());
                }
                Ref<Body> shot = Shot(way * 0.5f, way * speed, trigger);
                all.push_back(shot);
                host.Run(trigger ? 2 / speed + 0.01 : 0.55f / speed + 0.01);
                std::string what = (trigger ? "trigger, " : "solid, ") + std::to_string(speed);
                std::vector<std::string> order = Touched();
                if (trigger) {
                    auto ended = std::stable_partition(order.begin(), order.end(),
                                                       [](const std::string& line) { return line[3] == '+'; });
                    EXPECT_EQ(order.end() - ended, 3) << what;
                    order.erase(ended, order.end());
                    EXPECT_THAT(order, ElementsAre("1.0+shot", "1.5+shot", "2.0+shot")) << what;
                    EXPECT_NEAR((shot->Velocity() - way * speed).Length(), 0, 1e-3) << what;
                } else {
                    EXPECT_EQ(order.at(0), "1.0!shot") << what;
                    EXPECT_LT(shot->Velocity().Length(), speed) << what;
                }
                for (Ref<Body> body : all) Destroy(body->object);
                host.Frame();
                Touched();
            }
        }
    }
}

TEST_F(PhysicsTest, AColliderSwitchedOffAndOnBeginsANewContactInTheNextStep) {
    Ref<Body> box = Box("box", {0, 0});
    Watch(box)->then = [&](Collider&) {
        ColliderOf(box)->SetEnabled(false);
        ColliderOf(box)->SetEnabled(true);
    };
    Shot({0, 0}, {0, 0}, true);
    Shot({0.1f, 0}, {0, 0}, true);
    for (int step = 0; step < 3; step++) {
        host.Frame();
        EXPECT_THAT(Touched(), ElementsAre("box+shot"));  // the second of a step belongs to an activation that ended
    }
    EXPECT_EQ(box->Mass(), 1);
    box->Push({1, 0});
    host.Frame();
    EXPECT_EQ(box->Velocity().x, 1);
}

TEST_F(PhysicsTest, AShotThatIsTakenAwayInItsFirstContactHasNoSecond) {
    std::function<void(Ref<Object>)> ways[] = {
        [](Ref<Object> shot) { shot->SetActive(false); },
        [](Ref<Object> shot) { Destroy(shot); },
        [](Ref<Object> shot) { shot->Find<Collider>()->SetEnabled(false); },
        [](Ref<Object> shot) {  // back from its pool, fired again
            shot->SetActive(false);
            shot->SetPosition({50, 0});
            shot->SetActive(true);
        },
    };
    for (auto& takeAway : ways) {
        Ref<Body> upper = Box("upper", {0, 0.6f}), lower = Box("lower", {0, -0.6f});
        Ref<Body> shot = Shot({-1, 0}, {60, 0}, true);
        for (Ref<Body> box : {upper, lower}) Watch(box)->then = [&](Collider& other) { takeAway(other.object); };
        host.Run(0.1);
        EXPECT_EQ(Touched().size(), 1u);
        for (Ref<Body> body : {upper, lower, shot}) {
            if (body) Destroy(body->object);
        }
        host.Frame();
    }
}

TEST_F(PhysicsTest, ACallbackMayChangeTheWholeWorld) {
    Ref<Body> box = Box("box", {0, 0}), late;
    Watch(box)->then = [&](Collider& other) {
        other.GetBody()->SetVelocity({0, 7});
        other.GetBody()->SetKind(Body::Kind::kinematic);
        box->object->SetScale(3);
        box->object->SetParent(World::Create("parent"));
        late = Shot({0, 0}, {0, 0}, true);
        late->Push({0, 1});
        World::DestroyNow(box->object);
        Scenes::Load("anything");
        throw std::runtime_error("on purpose");
    };
    Ref<Body> shot = Shot({-1, 0}, {30, 0});
    shot->object->MakePersistent();
    Watch(shot);
    host.Run(0.02);
    EXPECT_THAT(Touched(), ElementsAre("box!shot", "shot!box"));
    EXPECT_FALSE(box || late);
    EXPECT_EQ(shot->Velocity(), (Vec2{0, 7}));
}

TEST_F(PhysicsTest, GroupsDecideWhoMeetsWhom) {
    using enum CollisionGroup;
    for (CollisionGroup a : {Others, Shots, Boxes}) {
        for (CollisionGroup b : {Others, Shots, Boxes}) {
            Ref<Body> first = Make("a", {0, 0}, 1, a), second = Make("b", {0.5f, 0}, 1, b);
            Watch(first);
            host.Frame();
            bool meet = a == Others ? b == Others : b != Others && a != b;
            EXPECT_EQ(Touched().size(), meet ? 1u : 0u) << NameOf(a) << " " << NameOf(b);
            Destroy(first->object);
            Destroy(second->object);
            host.Frame();
        }
    }
}

TEST_F(PhysicsTest, CollidersWithoutABodyFollowWhoeverMovesThem) {
    Ref<Object> wheel = World::Create("wheel"), pin = World::Create("pin", wheel), pointer = World::Create("pointer");
    pin->SetLocalPosition({0, 200});
    pointer->SetPosition({-200, 0});
    for (Ref<Object> object : {pin, pointer}) {
        object->Add<Collider>()->SetCircle(5, CollisionGroup::Others);
        object->Find<Collider>()->SetTrigger(true);
    }
    pointer->Add<Witness>();
    for (int degree = 0; degree <= 360; degree++) {
        wheel->SetLocalAngle(static_cast<float>(degree));
        host.Frame();
        if (degree == 85) EXPECT_THAT(Touched(), ElementsAre());
        if (degree == 90) EXPECT_THAT(Touched(), ElementsAre("pointer+pin"));
    }
    EXPECT_THAT(Touched(), ElementsAre("pointer-pin"));
    EXPECT_NEAR((pin->Position() - Vec2{0, 200}).Length(), 0, 1e-3);
}

TEST_F(PhysicsTest, AColliderGrowsWithItsObjectAndKeepsItsContacts) {
    Ref<Body> box = Box("box", {0, 0});
    Shot({0.9f, 0}, {0, 0}, true);
    Watch(box);
    host.Frame();
    EXPECT_THAT(Touched(), ElementsAre());
    for (int i = 0; i < 3; i++) {
        box->object->SetScale(box->object->Scale() + Vec2{1, 1});
        host.Frame();
    }
    EXPECT_THAT(Touched(), ElementsAre("box+shot"));
    box->object->SetScale(0);
    host.Frame();
    EXPECT_THAT(Touched(), ElementsAre("box-shot"));
    box->object->SetScale(Vec2{-2, 2});
    host.Frame();
    EXPECT_THAT(Touched(), ElementsAre("box+shot"));
}

TEST_F(PhysicsTest, WhatIsNotANumberChangesNothing) {
    Ref<Body> box = Box("box", {1, 2});
    Watch(box);
    int faults = Log::FaultCount();
    box->SetVelocity({NAN, 1});
    box->Push({0, INFINITY});
    box->SetSpin(NAN);
    box->SetMass(0);
    Physics::SetGravity({0, NAN});
    EXPECT_EQ(Log::FaultCount(), faults + 5);
    host.Frame();
    EXPECT_TRUE(IsFinite(box->object->Position()) && box->Mass() == 1);

    box->object->SetPosition({NAN, 0});
    host.Run(0.1);
    EXPECT_EQ(Log::FaultCount(), faults + 6);
    EXPECT_TRUE(Physics::Ray({0, 0}, {NAN, 0}).empty());
    box->object->SetPosition({0, 0});
    Shot({0, 0}, {0, 0}, true);
    host.Frame();
    EXPECT_THAT(Touched(), ElementsAre("box+shot"));
}

// --- questions

std::vector<std::string> Names(const std::vector<Physics::Hit>& hits) {
    std::vector<std::string> names;
    for (const Physics::Hit& hit : hits) names.push_back(hit.collider->object->Name());
    return names;
}

TEST_F(PhysicsTest, RaysMeetTheBoxesThatAreOnNearestFirst) {
    Ref<Body> far = Box("far", {8, 0}), near = Box("near", {3, 0}), here = Box("here", {0, 0});
    Box("behind", {-3, 0});
    Box("beside", {5, 0.7f});
    Shot({2, 0}, {0, 0});
    EXPECT_THAT(Names(Physics::Ray({0, 0}, {1, 0})), ElementsAre("here", "near", "far"));
    EXPECT_THAT(Names(Physics::BoxCast({0, 0}, {0.5f, 0.5f}, {2, 0})), ElementsAre("here", "near", "beside", "far"));
    ColliderOf(here)->SetEnabled(false);
    Destroy(near->object);
    far->object->SetPosition({100, 0});
    Physics::Hit hit = Physics::FirstOnRay({0, 0}, {1, 0});
    EXPECT_EQ(hit.collider, ColliderOf(far));
    EXPECT_NEAR(hit.point.x, 99.5f, 0.01);
    far->object->SetActive(false);
    EXPECT_FALSE(Physics::FirstOnRay({0, 0}, {1, 0}).collider);
}

TEST_F(PhysicsTest, ShapesAnswerForThePlaceOfThisMoment) {
    Ref<Body> box = Box("box", {0, 0}, 2);
    box->object->SetActive(false);
    box->object->SetPosition({10, 0});
    box->object->SetLocalAngle(45);
    Ref<Collider> collider = ColliderOf(box);
    EXPECT_NEAR(collider->WorldBounds().min.x, 10 - std::sqrt(2.0f), 1e-4);
    EXPECT_EQ(collider->ClosestPoint({10.2f, 0.1f}), (Vec2{10.2f, 0.1f}));
    EXPECT_NEAR((collider->ClosestPoint({12, 2}) - Vec2{10.7071f, 0.7071f}).Length(), 0, 1e-3);
    box->object->SetActive(true);
    EXPECT_EQ(Physics::InCircle({12, 2}, 1.8f).size(), 0u);
    EXPECT_EQ(Physics::InCircle({12, 2}, 1.9f).size(), 1u);
    EXPECT_EQ(Physics::InCircle({12, 2}, 1.9f, CollisionGroup::Shots).size(), 0u);
    std::vector<Vec2> outside{{0, 0}, {11, 1}}, one{{0, 0}, {10.9f, 0.3f}, {10, 0}};
    EXPECT_EQ(Physics::Holding(outside).size(), 0u);
    EXPECT_EQ(Physics::Holding(one).size(), 1u);
}

// --- drawing, repeating

TEST_F(PhysicsTest, WhatFliesIsDrawnBetweenItsLastTwoSteps) {
    Ref<Body> box = Box("box", {0, 0}), placed = Box("placed", {0, 5});
    box->SetVelocity({120, 0});
    box->SetSpin(1200);
    placed->SetVelocity({120, 0});
    host.Frame(1 / 480.0);  // a quarter of the step that it made
    placed->object->SetPosition({7, 5});
    Affine really = box->object->ToWorld();
    {
        Physics::DrawnPlaces drawn;
        EXPECT_NEAR(box->object->Position().x, 0.25f, 1e-3);
        EXPECT_NEAR(box->object->Angle(), 2.5f, 1e-2);
        EXPECT_EQ(placed->object->Position().x, 7);
    }
    EXPECT_EQ(box->object->ToWorld(), really);
    EXPECT_NEAR(really.origin.x, 1, 1e-3);
}

/// Forty boxes in a heap with shots through them, and all their places after two seconds.
std::vector<Vec2> Heap(bool drawn) {
    Host host;
    std::vector<Ref<Body>> all;
    for (int i = 0; i < 40; i++) {
        all.push_back(Make("box", {i % 7 * 0.9f, i / 7 * 0.9f}, 1, CollisionGroup::Others));
        all.push_back(i % 2 ? Shot({-5, i * 0.1f}, {i * 5.0f, 0}) : Box("box", {static_cast<float>(i), 1}));
        all.back()->Turn(static_cast<float>(i));
    }
    for (int i = 0; i < 480; i++) {
        host.Frame(1 / 240.0);
        if (drawn) Physics::DrawnPlaces();
    }
    std::vector<Vec2> places;
    for (Ref<Body> body : all) places.push_back(body->object->Position());
    return places;
}

TEST(PhysicsRepeats, TheSameRunGivesTheSameNumbersWhetherItIsDrawnOrNot) {
    std::vector<Vec2> first = Heap(false);
    EXPECT_EQ(Heap(false), first);
    EXPECT_EQ(Heap(true), first);
}

}  // namespace
